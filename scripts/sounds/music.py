"""Music: who plays what when, and how loud."""
import math
import random
import re
import subprocess
from functools import lru_cache
from statistics import median
from typing import NamedTuple

from sounds.files import encode, heard
from sounds.players import KEYS, KIT, PLAYERS, Note, Part, key_of, perform, recording


class Role(NamedTuple):
    """How loud beside the tune, in LUFS, from which side, and above which key its chords lie."""
    loudness: float
    side: float
    low: int = 0


ROLES = {
    "tune": Role(0, 0), "second": Role(-5, 0.6), "chords": Role(-5, -0.45, 55),
    "broken": Role(-5, -0.45, 55), "pad": Role(-11, 0.6, 55), "bass": Role(-5, 0, 40),
    "drums": Role(-16, 0.5), "beat": Role(-15, -0.5),
}
OCTAVES = {",": -12, "'": 12}


def strokes(signs):
    """What is struck in them: at which half beat, the sign, its octave, and for how long."""
    for found in re.finditer(r"([1-9x])([,']?)\.*", signs):
        yield found.start(), found[1], OCTAVES.get(found[2], 0), len(found[0])


@lru_cache(None)
def loudness_of(player, key):
    return math.sqrt(sum(sample * sample for sample in recording(player, key, 0.3))) + 1e-9


@lru_cache(None)
def evenness(player, key):
    """How much harder than others a key is to be struck: no recorded instrument is even."""
    if PLAYERS[player][0] == KIT:
        return 1
    usual = median(loudness_of(player, each) for each in KEYS)
    return min(1.9, max(0.5, math.sqrt(usual / loudness_of(player, key))))


def voiced(chord, low, before):
    """Its notes where they are nearest to those of the chord before."""
    ways = [sorted(above + (tone - above) % 12 for tone in chord) for above in range(low, low + 8)]
    return min(ways, key=lambda way: sum(abs(a - b) for a, b in zip(way, before or ways[0])))


class Line(NamedTuple):
    """What one player plays in a phrase."""
    role: str
    player: str
    moved: int  # by half tones, if it is a tune
    start: int  # its first half beat
    signs: str
    chords: list  # for each half beat its chord, and where that one ends


def lines_of(track):
    band, turns, start = track["band"], [turn.split() for turn in track["order"]], 0
    for phrase, *names in turns:
        tune, words, *second = track[phrase]
        bar, chords = len(tune.split()[0]), []
        for word in words.split():
            for chord in word:
                chords += [(int(chord), len(chords) + bar // len(word))] * (bar // len(word))
        soloists = [name for name in names if name not in band]
        for role, name, line in zip(("tune", "second"), soloists, (tune, *second)):
            assert all(len(each) == bar for each in line.split()), (phrase, line)
            player, moved = name.rstrip(",'"), OCTAVES.get(name[-1], 0)
            yield Line(role, player, moved, start, line.replace(" ", ""), chords)
        for role in (name for name in names if name in band):
            player, *pattern = band[role].split()
            signs = ("".join(pattern) * len(chords))[:len(chords)] or "".join(
                "." if chord == before else "x" for chord, before in zip(chords, [None, *chords]))
            if [phrase, *names] == turns[-1]:  # all hold the last chord
                signs = signs[:-bar] + ("1" if role == "bass" else "x") + "." * (bar - 1)
            yield Line(role, player, 0, start, signs, chords)
        start += len(chords)


def arranged(track):
    """The notes of the band, by role and player."""
    half_beat, first = 30 / track["speed"], key_of(track["key"])
    whole = sum(len(track[turn.split()[0]][0].replace(" ", "")) for turn in track["order"])
    parts, before = {}, {}

    def degree(number):
        octave, step = divmod(number - 1, 7)
        return first + 12 * octave + (0, 2, 4, 5, 7, 9, 11)[step]

    def moment(i):
        """Some tracks swing, and all slow down at their end."""
        return half_beat * (i + track.get("swing", 0) * (i % 2) + 0.03 * max(0, i + 10 - whole) ** 2)

    def strings(role, chord):
        tones, low = [degree(chord + third) for third in (0, 2, 4)], ROLES[role].low
        if role == "bass":  # it stands on the root
            return [low + (tones[0] - low) % 12 + tone - tones[0] for tone in tones]
        before[role] = voiced(tones, low, before.get(role))
        return before[role]

    for role, player, moved, start, signs, chords in lines_of(track):
        for i, sign, octave, held in strokes(signs):
            chord, until = chords[i]
            if PLAYERS[player][0] == KIT:
                keys = [PLAYERS[player][1]]
            elif role in ("tune", "second"):
                keys = [degree(int(sign)) + octave + moved]
            else:
                keys = strings(role, chord)
                keys = keys if sign == "x" else [keys[int(sign) - 1] + octave]
            if role == "broken":
                held = until - i  # it rings on
            end = moment(start + i + held) + (1.5 if start + i + held == whole else -0.01)
            for number, key in enumerate(keys):
                swell = 8 * math.sin(math.pi * i / len(signs)) - 6 * (i % 2) + random.gauss(0, 2)
                strength = (58 + swell) * evenness(player, key)
                at = moment(start + i) + random.uniform(0, 0.012) + 0.015 * number
                parts.setdefault((role, player), []).append(Note(at, key, end - at, strength))
    return parts


def make_music(sound, scratch):
    """Mixes the parts, each as loud as its role wants."""
    parts, mix, band = arranged(sound.recipe), [], f"{scratch}/band.wav"
    length = perform([Part(player, notes, ROLES[role].side)
                      for (role, player), notes in parts.items()], band, reverb=45)
    for number, (role, _) in enumerate(parts):
        file = f"{scratch}/{number}.wav"
        subprocess.run(["sox", "-V1", band, file, "trim", str(number * length), str(length)], check=True)
        mix += ["-v", f"{10 ** ((ROLES[role].loudness - 26 - heard(file)[0]) / 20):.4f}", file]
    subprocess.run(["sox", "-R", "-V1", "-m", *mix, "-b", "24", f"{scratch}/played.wav"], check=True)
    # The last chord dies away, and a rest follows.
    encode(f"{scratch}/played.wav", sound, "highpass 50 lowpass -1 9000 trim 0 -3 fade h 0 -0 5 pad 0 7")
