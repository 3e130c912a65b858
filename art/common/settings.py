"""Where pictures go, and how much care this run takes: set once by make.py, read by every subject."""

import os
from pathlib import Path

WORKSHOP = Path(__file__).resolve().parents[1]
OUT = Path(os.environ.get('ART_OUT', WORKSHOP / 'out')).resolve()  # ignored by git
GAME = Path(os.environ.get('ART_GAME', WORKSHOP.parent / 'game'))  # the finished pictures, as committed
THREADS = int(os.environ.get('ART_THREADS', 4))
DRAFT = bool(os.environ.get('ART_DRAFT'))  # few frames, little light: to see whether a model is right
DRAFT_STEP = 8  # a draft draws every eighth heading; the others repeat it
SUPER = 1 if DRAFT else 2  # frames are rendered this much larger and reduced: crisper than more samples


def samples(full):
    """Light rays a pixel."""
    return max(4, full // 6) if DRAFT else full


def folder(*parts):
    path = OUT.joinpath(*parts)
    path.mkdir(parents=True, exist_ok=True)
    return path


def frames(sheet):
    """Where a sheet's single frames stay, so that a run broken off goes on where it stopped."""
    return folder('draft-frames' if DRAFT else 'frames', sheet)


def texture(name):
    """A painted surface that only models use."""
    return str(folder('textures') / name)


made = []  # the finished files of this run


def game(name):
    """The path of a finished file: it lies under `game` as it does in the game's own folder."""
    path = OUT / ('draft' if DRAFT else 'game') / name
    path.parent.mkdir(parents=True, exist_ok=True)
    if path not in made:
        made.append(path)
    return str(path)


def drawn(k, count):
    """The heading whose frame stands for heading k: k itself, or in a draft the last one drawn."""
    return k - k % min(DRAFT_STEP, count) if DRAFT else k
