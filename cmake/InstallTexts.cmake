# Run by `cmake --install`: writes what names the place of the program, which the menu and the software centre
# may not know, and the manual page, whose options are those of --help.

file(READ ${source}/app/help.txt help)
string(REGEX REPLACE "^[^\n]*\n\n" "" help "${help}")
string(REPLACE "\\" "\\e" help "${help}")
string(REPLACE "-" "\\-" help "${help}")
foreach(text hospital.desktop hospital.metainfo.xml hospital.6)
  configure_file(${source}/app/${text} ${build}/${text} @ONLY)
endforeach()
execute_process(COMMAND gzip -9nf ${build}/hospital.6 COMMAND_ERROR_IS_FATAL ANY)
