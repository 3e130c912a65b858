@node "%~dp0tools\run.mjs" start %*
@if errorlevel 9009 echo The game needs Node.js: install it from https://nodejs.org, then start this file again.
@if errorlevel 1 pause
