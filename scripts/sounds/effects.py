"""Joys, effects and the sounds of life, from their recipes."""
import math
import random
import re
import wave
from array import array

from sounds.files import RATE, encode
from sounds.players import KIT, PLAYERS, pitch, recording

# --- What instruments are made of ---

def recorded(player, length, release=0.5):
    """One of INSTRUMENTS: it dies away in the last part of its length."""
    def play(f, g, s):
        bank, number = PLAYERS[player]
        key = number if bank == KIT else round(69 + 12 * math.log2(f / 440))
        samples = recording(player, key, s or length)
        loudest, fading = max(map(abs, samples)), release * len(samples)
        return [0.6 / loudest * sample * min(1, (len(samples) - i) / fading)
                for i, sample in enumerate(samples)]
    return play


def tone(start, end, length, overtones, attack=0.004, glide=None):
    """Overtones as (multiple, loudness, how fast it dies away), gliding within `glide` seconds."""
    samples = [0.0] * int(length * RATE)
    gliding = int((glide or length) * RATE)
    bend = (end / start) ** (1 / gliding)
    for multiple, loudness, decay in overtones:
        phase, step, fade = 0, start * multiple * 2 * math.pi / RATE, math.exp(-decay / RATE)
        for i in range(len(samples)):
            phase += step
            loudness *= fade
            samples[i] += loudness * math.sin(phase)
            if i < gliding:
                step *= bend
    for i in range(min(len(samples), int(attack * RATE))):
        samples[i] *= i / (attack * RATE)
    for i in range(1, min(len(samples), int(0.02 * RATE))):
        samples[-i] *= i / (0.02 * RATE)
    return samples


def noise(start, end, length, shape, width=1.0):
    """Noise about a frequency that glides; `shape` is its loudness over its length."""
    samples, low, band, soft = [], 0, 0, 0
    for i in range(int(length * RATE)):
        share = i / (length * RATE)
        step = 2 * math.sin(math.pi * start * (end / start) ** share / RATE)
        low += step * band
        band += step * (random.uniform(-1, 1) - low - band / width)
        soft += 0.8 * (band - soft)
        samples.append(soft * shape(share) * 0.7)
    return samples


def shaped(samples, loudness):
    return [s * loudness(i / RATE) for i, s in enumerate(samples)]


def mixed(parts):
    """Parts as (second, samples)."""
    whole = array("d", bytes(8 * max(int(at * RATE) + len(samples) for at, samples in parts)))
    for at, samples in parts:
        for i, sample in enumerate(samples, int(at * RATE)):
            whole[i] += sample
    return whole


def scattered(count, length, make):
    return mixed([(random.uniform(0, length), make()) for _ in range(count)])


def stroke(share):
    return math.sin(math.pi * share) ** 1.5


# --- Instruments: each makes one sound from a frequency, where it glides to, and a length ---

def bell(f, g, s):
    """A celesta, and high above it a glockenspiel, which is in tune only up there."""
    high = f * 2 ** max(0, math.ceil(math.log2(pitch("E6") / f) - 0.01))
    return mixed([(0, recorded("celesta", 1.1)(f, f, s)),
                  (0, [0.25 * sample for sample in recorded("glockenspiel", 1.1)(high, high, s)])])


INSTRUMENTS = {
    "marimba": recorded("marimba", 0.7),
    "bell": bell,
    "harp": recorded("harp", 1.1),
    "whistle": recorded("whistle", 0.3, 0.2),
    "triangle": recorded("triangle", 1.1),
    "slide": lambda f, g, s: tone(f, g, s or 0.3, ((1, 0.5, 2), (2, 0.05, 4)), attack=0.02),
    "creak": lambda f, g, s: shaped(tone(f, g, s, ((1, 0.3, 1), (2, 0.1, 1), (3, 0.05, 1))),
                                    lambda t: 0.6 + 0.4 * math.sin(2 * math.pi * 22 * t)),
    "pop": lambda f, g, s: tone(f * 0.6, f, 0.13, ((1, 0.8, 28), (2, 0.08, 45)), glide=0.04),
    "drop": lambda f, g, s: tone(f * 0.7, f * 1.5, 0.16, ((1, 0.6, 24),), glide=0.09),
    "bubble": lambda f, g, s: tone(f * random.uniform(0.7, 1.3), f * 2, 0.1, ((1, 0.5, 30),)),
    "gulp": lambda f, g, s: tone(f * 0.5, f * 1.1, 0.15, ((1, 0.8, 14), (2, 0.2, 20)), 0.02, 0.08),
    "thump": lambda f, g, s: tone(f, f * 0.6, 0.22, ((1, 0.8, 18), (2, 0.3, 24), (5, 0.2, 45)),
                                  glide=0.08),
    "heart": lambda f, g, s: mixed([(at, tone(62, 45, 0.2, ((1, 0.9, 16), (2, 0.4, 20)), 0.01))
                                    for at in (0, 0.2)]),
    "knock": recorded("xylophone", 0.12),
    "ratchet": lambda f, g, s: tone(f, f, 0.05, ((1, 0.3, 90), (2.3, 0.2, 120))),
    "step": lambda f, g, s: mixed([(0, tone(300, 180, 0.12, ((1, 0.8, 32),), glide=0.05)),
                                   (0, noise(700, 400, 0.07, lambda x: (1 - x) ** 2 * 0.4))]),
    "brush": lambda f, g, s: noise(f * 2, g * 2, s, stroke),
    "air": lambda f, g, s: noise(f, g * 1.5, s, stroke, 0.8),
    "spray": lambda f, g, s: noise(2600, 2000, 0.22, lambda x: min(1, x * 12) * (1 - x) ** 2),
    "breath": lambda f, g, s: mixed([(0, noise(500, 800, s * 0.4, stroke, 0.8)),
                                     (s * 0.5, noise(700, 400, s * 0.45, stroke, 0.8))]),
    "cough": lambda f, g, s: mixed([(0, tone(260, 170, 0.18, ((1, 0.4, 12), (2, 0.2, 14)), 0.01)),
                                    (0, noise(900, 500, 0.2, lambda x: (1 - x) ** 2))]),
    "squish": lambda f, g, s: shaped(noise(450, 800, s, stroke, 2),
                                     lambda t: 0.6 + 0.4 * math.sin(2 * math.pi * 17 * t)),
    "grains": lambda f, g, s: scattered(int(90 * s), s, lambda: noise(3000, 3000, 0.02, stroke)),
    "water": lambda f, g, s: mixed([
        (0, noise(f, g, s, lambda x: 0.5 * min(1, x * 10, (1 - x) * 6), 0.7)),
        (0, scattered(int(22 * s), max(0, s - 0.1), lambda: tone(
            random.uniform(400, 900), random.uniform(900, 1500), 0.07, ((1, 0.16, 30),))))]),
    "motor": lambda f, g, s: shaped(
        tone(f, f, s, ((1, 0.4, 0), (2, 0.3, 0), (3, 0.12, 0), (4, 0.06, 0))),
        lambda t: (0.75 + 0.25 * math.sin(2 * math.pi * 11 * t)) * min(1, t / 0.4, (s - t) / 0.5)),
    "rest": lambda f, g, s: [],
}
GLIDING = {"slide", "creak", "brush", "air", "water", "squish"}


def effect(recipe):
    recipe, loops = re.subn("^loop ", "", recipe)
    parts, loudest, end = [], 0, 0
    for layer in recipe.split(" + "):
        instrument, *words = layer.split()
        notes = [pitch(word) for word in words if word[0] in "ABCDEFG"] or [pitch("C5")]
        number = {word[0]: float(word[1:]) for word in words if word[0] in "x/~@*"}
        if instrument in GLIDING:
            notes = [notes]
        at, gap, loudness = number.get("@", 0), number.get("/", 0), number.get("*", 1)
        for note in notes * int(number.get("x", 1)):
            first, last = (note[0], note[-1]) if isinstance(note, list) else (note, note)
            samples = INSTRUMENTS[instrument](first, last, number.get("~"))
            parts.append((at, [loudness * sample for sample in samples]))
            at += gap
        loudest = max(loudest, loudness)
        # In a loop, a long sound fades out over its own beginning.
        end = max(end, at if gap else at + 0.85 * number.get("~", 0))
    if loops:
        # What rings on after the last beat is heard at the beginning.
        length = int(end * RATE)
        parts = [(at, samples[:length - int(at * RATE)]) for at, samples in parts] + [
            (0, samples[length - int(at * RATE):]) for at, samples in parts]
    whole = mixed(parts)
    if loops:  # it begins where the wave crosses zero, or each start would click
        first = next(i for i in range(len(whole)) if whole[i - 1] * whole[i] <= 0)
        whole = whole[first:] + whole[:first]
    return whole, loudest, bool(loops)


def make_effect(sound, scratch):
    samples, share, loops = effect(sound.recipe)
    # A little room around it; a loop has none, or its seam would be heard.
    finish = "" if loops else "pad 0 0.12 reverb 12 60 30"
    scale = 16000 / max(map(abs, samples))
    with wave.open(f"{scratch}/played.wav", "wb") as file:
        file.setparams((1, 2, RATE, 0, "NONE", ""))
        file.writeframes(array("h", (int(scale * s) for s in samples)).tobytes())
    encode(f"{scratch}/played.wav", sound, finish, share)
