@node "%~dp0tools\run.mjs" start %*
@if errorlevel 1 pause
