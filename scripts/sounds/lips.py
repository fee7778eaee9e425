"""How the lips of those who speak go with their lines."""
import json
import math
import subprocess
from array import array

from sounds.files import SCRIPTS, SOUNDS, VOICE_RATE, stamp_of

LIPS = SOUNDS.parent / "Lips"
STEP = 0.08  # seconds
# From afar a mouth is shut, open or round.
FROM_AFAR = {"X": ".", "A": ".", "B": ".", "C": "O", "D": "O", "E": "o", "F": "o"}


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


def mouth_shapes(voice):
    """One for each step, and the seconds that the line takes."""
    raw = subprocess.run(["sox", "-V1", "-D", voice, "-t", "s16", "-c", "1", "-r", str(VOICE_RATE), "-"],
                         check=True, capture_output=True).stdout
    samples, step = array("h", raw), int(STEP * VOICE_RATE)
    loudest = max(map(abs, samples)) or 1
    return [mouth_shape(samples[at:at + step], loudest) for at in range(0, len(samples), step)], \
        len(samples) / VOICE_RATE


def write(file, text):
    if not file.exists() or file.read_text() != text:
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(text)
        print(file.relative_to(LIPS.parent))


def write_cues(voice, cues_file):
    shapes, length = mouth_shapes(voice)
    cues = []
    for i, shape in enumerate(shapes):
        if not cues or cues[-1]["value"] != shape:
            cues.append({"start": round(i * STEP, 2), "end": 0, "value": shape})
        cues[-1]["end"] = round(min((i + 1) * STEP, length), 2)
    about = json.dumps({"soundFile": voice.name, "duration": cues[-1]["end"]})
    lines = ",\n".join("    " + json.dumps(cue) for cue in cues)
    write(cues_file, f'{{\n  "metadata": {about},\n  "mouthCues": [\n{lines}\n  ]\n}}\n')


def signs_of(voices):
    return {voice.stem: "".join(FROM_AFAR[shape] for shape in mouth_shapes(voice)[0]) for voice in voices}


def make_lips():
    subprocess.run([SCRIPTS / "install-packages", "sox"], check=True)
    for table in sorted((SCRIPTS / "sounds").glob("*.json")):
        for name in json.loads(table.read_bytes()).get("lips", []):
            for voice in sorted(SOUNDS.glob(f"MultiLanguage/*/{name}.*")):
                write_cues(voice, LIPS / voice.parent.name / f"{name}.json")
    # What is heard of somebody and belongs to no language are calls, and these are recordings.
    calls = signs_of(file for file in sorted(SOUNDS.glob("NonLanguage/*.*")) if not stamp_of(file))
    # An open mouth laughs: nobody wails so.
    calls |= {call: signs.replace("O", "o") for call, signs in calls.items() if call.startswith("Oh1")}
    for language in sorted(SOUNDS.glob("MultiLanguage/*")):
        spoken = signs_of(sorted(language.iterdir())) | calls
        write(LIPS / f"{language.name}.json", json.dumps(spoken, indent=0) + "\n")
