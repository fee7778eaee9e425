"""The sound files: where they lie, what each was made from, and how loud it is."""
import hashlib
import json
import math
import re
import subprocess
from pathlib import Path
from typing import NamedTuple

SCRIPTS = Path(__file__).resolve().parents[1]
SOUNDS = SCRIPTS.parent / "Game/Resources/Sounds"
RATE = 44100
VOICE_RATE = 22050
# In LUFS. The game plays all a little softer, and music by 12 dB.
LOUDNESS = {"voices": -20, "joys": -22, "effects": -25, "life": -35, "music": -20.5}


class Sound(NamedTuple):
    """One file: a voice line is one for each language."""
    table: str
    kind: str
    name: str
    recipe: object
    language: str = ""
    patient: bool | None = None  # who says it, if anybody
    is_task: bool = False

    @property
    def file(self):
        folder = f"MultiLanguage/{self.language}" if self.language else "NonLanguage"
        return SOUNDS / folder / f"{self.name}.ogg"

    @property
    def stamp(self):
        made_of = json.dumps([self.recipe, LOUDNESS[self.kind], self.patient])
        return "RECIPE=" + hashlib.sha256(made_of.encode()).hexdigest()[:16]


def stamp_of(file):
    """None for a recording."""
    with file.open("rb") as content:
        found = re.search(rb"RECIPE=[0-9a-f]{16}", content.read(1024))
    return found and found[0].decode()


def heard(file):
    """How loud it is, in LUFS, and its peak."""
    told = subprocess.run(["ffmpeg", "-hide_banner", "-i", file, "-af",
                           "apad=whole_dur=1,ebur128=peak=true", "-f", "null", "-"],
                          check=True, capture_output=True, text=True).stderr
    return [float(re.findall(rf"{figure}: +(\S+) ", told)[-1]) for figure in ("I", "Peak")]


def encode(source, sound, finish, share=1):
    """As loud as all others of its kind, or a share of that; but it never clips."""
    finished = f"{source}.finished.wav"
    channels, rate = 2 if sound.kind == "music" else 1, VOICE_RATE if sound.language else RATE
    subprocess.run(["sox", "-R", "-V1", source, "-c", str(channels), "-r", str(rate), finished,
                    *finish.split()], check=True)
    loudness, peak = heard(finished)
    gain = min(LOUDNESS[sound.kind] + 20 * math.log10(share) - loudness, -1 - peak)
    sound.file.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["sox", "-R", "-V1", finished, "-C", "2", "--comment",
                    sound.stamp, sound.file, "gain", f"{gain:.1f}"], check=True)
    print(sound.file.relative_to(SOUNDS))
