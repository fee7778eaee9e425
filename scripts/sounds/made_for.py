"""What was made for what, as made-for.txt tells by the sums of both."""
import hashlib
import json
import re
import shlex
import sys

from sounds.files import SCRIPTS, SOUNDS, Sound
from sounds.tables import TASKS, tasks_of

MADE_FOR = SCRIPTS / "sounds/made-for.txt"


def files_as_they_are(sounds):
    """Each file with what it is made for: its sound, or its own name if no table has it."""
    by_file = {sound.file: sound for sound in sounds}
    for file in sorted(file for file in SOUNDS.glob("*Language/**/*") if file.is_file()):
        sound = by_file.get(file.with_suffix(".ogg"), Sound("", "", file.stem, file.stem))
        # Neither a stress nor a comma makes other words.
        made_for = (" ".join(re.findall(r"\w+", sound.recipe.replace("+", "").lower()))
                    if sound.language else json.dumps(sound.recipe))
        sums = [hashlib.sha256(what).hexdigest()[:12] for what in (file.read_bytes(), made_for.encode())]
        yield str(file.relative_to(SOUNDS)), sound, " ".join(sums)


def known_files():
    """The sums of each file and of what it is made for, by its path."""
    lines = MADE_FOR.read_text().splitlines() if MADE_FOR.exists() else []
    return dict(line.split(": ") for line in lines)


def take_over(sounds, wanted):
    """Enters the files of these sounds, tables or kinds, and strikes out those that are gone. Also
    tells the game the tasks of the tables."""
    known, lines, words = known_files(), [], set()
    for file, sound, sums in files_as_they_are(sounds):
        words |= set(sound[:3])
        sums = sums if wanted & set(sound[:3]) else known.get(file)
        lines += [f"{file}: {sums}\n"] if sums else []
    if unknown := wanted - words:
        sys.exit("There is no file for " + ", ".join(sorted(unknown)))
    MADE_FOR.write_text("".join(lines))
    TASKS.write_text(tasks_of(sounds))


def check(sounds):
    """Fails if a file isn't the one that was made for its name."""
    if TASKS.read_text() != tasks_of(sounds):
        sys.exit(f"{TASKS.name} doesn't tell the tasks of the tables: run scripts/make-sounds")
    known, wrong, names = known_files(), [], set()
    for file, sound, sums in files_as_they_are(sounds):
        if file.startswith("MultiLanguage") and not sound.table:
            sys.exit(f"{file} is in no table, neither as a task nor as a remark")
        if sums != known.pop(file, None):
            wrong.append(f"{file} is not known to be made for: {sound.recipe}")
            names.add(sound.name)
    if wrong or known:
        print(*wrong, *(f"{file} is gone" for file in known), sep="\n")
        sys.exit("If that is right, and they sound as the tables in scripts/sounds/ tell:\n"
                 f"scripts/make-sounds --take-over {shlex.join(sorted(names))}\n"
                 "Else delete them and run scripts/make-sounds, which makes what is missing.")
