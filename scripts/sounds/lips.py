"""Cues for the lips of who speaks a line."""
import json
import math
import subprocess
from array import array

from sounds.files import SCRIPTS, SOUNDS, VOICE_RATE

LIPS = SOUNDS.parent / "Lips"


def mouth_shape(samples, loudest):
    """By how loud it is, and how bright: hissing narrows the lips, and a dull vowel rounds them."""
    share = math.sqrt(sum(s * s for s in samples) / len(samples)) / loudest
    crossings = sum((a < 0) != (b < 0) for a, b in zip(samples, samples[1:])) * VOICE_RATE / len(samples)
    if share < 0.03:
        return "X"
    if crossings > 4000:
        return "B"
    if share < 0.1:
        return "A"
    if crossings < 900:
        return "E" if share > 0.25 else "F"
    return "D" if share > 0.25 else "C"


def write_cues(voice, cues_file):
    raw = subprocess.run(["sox", "-V1", "-D", voice, "-t", "s16", "-c", "1", "-r", str(VOICE_RATE), "-"],
                         check=True, capture_output=True).stdout
    samples, step = array("h", raw), int(0.08 * VOICE_RATE)
    loudest, cues = max(map(abs, samples)) or 1, []
    for at in range(0, len(samples), step):
        part = samples[at:at + step]
        shape, end = mouth_shape(part, loudest), round((at + len(part)) / VOICE_RATE, 2)
        if not cues or cues[-1]["value"] != shape:
            cues.append({"start": round(at / VOICE_RATE, 2), "end": end, "value": shape})
        cues[-1]["end"] = end
    about = json.dumps({"soundFile": voice.name, "duration": cues[-1]["end"]})
    lines = ",\n".join("    " + json.dumps(cue) for cue in cues)
    text = f'{{\n  "metadata": {about},\n  "mouthCues": [\n{lines}\n  ]\n}}\n'
    if not cues_file.exists() or cues_file.read_text() != text:
        cues_file.parent.mkdir(parents=True, exist_ok=True)
        cues_file.write_text(text)
        print(cues_file.relative_to(LIPS.parent))


def make_lips():
    subprocess.run([SCRIPTS / "install-packages", "sox"], check=True)
    for table in sorted((SCRIPTS / "sounds").glob("*.json")):
        for name in json.loads(table.read_bytes()).get("lips", []):
            for voice in sorted(SOUNDS.glob(f"MultiLanguage/*/{name}.*")):
                write_cues(voice, LIPS / voice.parent.name / f"{name}.json")
