"""Recorded instruments, played from a sound font."""
import math
import re
import subprocess
import tempfile
import wave
from array import array
from functools import lru_cache
from typing import NamedTuple

from sounds.files import RATE

FONT = "/usr/share/sounds/sf3/MuseScore_General_Full.sf3"
KIT = 128
# Where the sound font has them: a bank and a number, or the key on its drum kit.
PLAYERS = {
    "marimba": (0, 12), "xylophone": (0, 13), "vibraphone": (0, 11), "celesta": (0, 8),
    "glockenspiel": (0, 9), "musicbox": (0, 10), "kalimba": (0, 108), "piano": (0, 0),
    "ukulele": (8, 24), "guitar": (0, 24), "harp": (0, 46), "pizzicato": (0, 45),
    "strings": (0, 49), "accordion": (0, 21), "flute": (0, 73), "piccolo": (0, 72),
    "recorder": (0, 74), "panpipe": (0, 75), "whistle": (0, 78), "ocarina": (0, 79),
    "clarinet": (0, 71), "bassoon": (0, 70), "horn": (0, 60), "bass": (0, 32), "tuba": (0, 58),
    "shaker": (KIT, 82), "cabasa": (KIT, 69), "triangle": (KIT, 81), "stick": (KIT, 37),
    "brush": (KIT, 40), "block": (KIT, 77), "bongo": (KIT, 61),
}
KEYS = range(36, 109)  # C2 to C8


def key_of(note):
    """The key on a piano of a note as C4, which is 60, or F#5."""
    letter, sign, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", note).groups()
    return 12 * int(octave) + 12 + "C D EF G A B".index(letter) + {"#": 1, "b": -1, "": 0}[sign]


def pitch(note):
    """Its frequency."""
    return 440 * 2 ** ((key_of(note) - 69) / 12)


class Note(NamedTuple):
    at: float  # in seconds
    key: int
    held: float
    strength: float  # up to 127


class Part(NamedTuple):
    player: str
    notes: list
    side: float = 0  # from -1 to 1


def perform(parts, file, reverb=0):
    """Has the sound font play them one after another, as it takes longer to load than to play. The
    answer is how many seconds each takes, until nothing rings any more."""
    import mido  # is there only once something is to be made

    length = 3 + math.ceil(max(note.at + note.held for part in parts for note in part.notes))
    events = []
    for start, (player, notes, side) in zip(range(0, length * len(parts), length), parts):
        bank, number = PLAYERS[player]
        channel = 9 if bank == KIT else 0
        setting = [mido.Message("control_change", channel=channel, control=control, value=value)
                   for control, value in ((10, round(64 + 63 * side)), (91, reverb))]
        if bank != KIT:
            setting += [mido.Message("control_change", control=0, value=bank),
                        mido.Message("program_change", program=number)]
        events += [(start, -1, message) for message in setting]
        for at, key, held, strength in notes:
            for second, velocity in ((at, max(1, min(127, round(strength)))), (at + held, 0)):
                events.append((start + second, velocity, mido.Message(
                    "note_on", channel=channel, note=key, velocity=velocity)))
    score, now = mido.MidiFile(ticks_per_beat=500), 0  # so a tick is a millisecond
    score.add_track()
    for second, _, message in sorted(events, key=lambda event: event[:2]):
        score.tracks[0].append(message.copy(time=round(1000 * second) - now))
        now = round(1000 * second)
    score.save(f"{file}.mid")
    subprocess.run(["fluidsynth", "-niq", "-r", str(RATE), "-g", "1.8", "-F", file,
                    "-o", "synth.dynamic-sample-loading=1", "-o", "synth.chorus.active=0",
                    "-o", "synth.reverb.room-size=0.5", "-o", "synth.reverb.level=0.5",
                    FONT, f"{file}.mid"], check=True)
    return length


@lru_cache(None)
def recordings(player):
    """All its keys, each for two seconds; left and right samples take turns."""
    with tempfile.TemporaryDirectory() as scratch:
        file = f"{scratch}/keys.wav"
        perform([Part(player, [Note(2 * i, key, 1.2, 90) for i, key in enumerate(KEYS)])], file)
        with wave.open(file) as sound:
            return array("h", sound.readframes(sound.getnframes()))


def recording(player, key, seconds):
    """How one key sounds."""
    first = 4 * RATE * (key - KEYS[0])
    both = recordings(player)[first:first + 2 * int(seconds * RATE)]
    return [(left + right) / 65536 for left, right in zip(both[::2], both[1::2])]
