"""Synthesises the lines that nobody has spoken yet."""
import re
import subprocess
import sys
from pathlib import Path

from sounds.files import encode

# The voice that festival speaks with, and by how many cents sox raises that for a patient.
SPEAKERS = {"English": "(voice_cmu_us_slt_arctic_hts)", "Russian": "(voice_msu_ru_nsh_clunits)"}
PATIENT_RAISED = 400
TRIM = "silence 1 0.01 0.3% reverse " * 2
VOICE_FINISH = f"highpass 90 {TRIM} fade 0.01 pad 0.03 0.12"


def plain(text):
    """Without the signs that festival stumbles over."""
    text = re.sub(r" *[—–]| -(?= )", ",", text).replace("…", ".").replace("’", "'")
    return re.sub(r'["«»“”\\]', "", text)


def look_for_voice(language):
    """Without it festival would take another one, and end well."""
    voice = SPEAKERS[language]
    if subprocess.run(["festival", "--batch", voice], capture_output=True).returncode:
        sys.exit(f"festival lacks its {language} voice, {voice.strip('()')}. Nothing is changed.")


def speak(language, lines, scratch):
    """All in one go: a voice takes longer to load than to say a line."""
    spoken = [(f"{scratch}/{language}-{line.name}.wav", line) for line in lines]
    script = SPEAKERS[language] + "".join(
        f'(utt.save.wave (SynthText "{plain(line.recipe)}") "{file}" \'riff)' for file, line in spoken)
    subprocess.run(["festival", "--pipe"], input=script.encode(), check=True)
    for file, line in spoken:
        if not Path(file).exists():
            sys.exit(f"{line.table}: {line.name} can't be said in {language}.")
        encode(file, line, f"gain -6 pitch {PATIENT_RAISED * line.patient} {VOICE_FINISH}")
