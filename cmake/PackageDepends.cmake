# Read by cpack: numbers the package, and names the Debian packages that the program needs. With
# CPACK_DEBIAN_PACKAGE_SHLIBDEPS cpack would find the libraries itself, but only after minutes, as it looks into
# each of the game's pictures.

set(ENV{LC_ALL} C.UTF-8)  # not all files' names are in Latin letters
set(folder ${CPACK_PACKAGE_DIRECTORY}/_CPack_Packages)
file(WRITE ${folder}/debian/control "")  # it wants one
execute_process(COMMAND dpkg-shlibdeps -O ${CPACK_HOSPITAL_PROGRAM} WORKING_DIRECTORY ${folder}
                OUTPUT_VARIABLE libraries OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET COMMAND_ERROR_IS_FATAL ANY)
string(REPLACE "shlibs:Depends=" "" libraries "${libraries}")
set(CPACK_DEBIAN_PACKAGE_DEPENDS "fonts-comfortaa, fonts-noto-core, ${libraries}")

# apt takes a package in place of the one that is installed only if its version is higher.
string(TIMESTAMP CPACK_DEBIAN_PACKAGE_RELEASE "%Y%m%d%H%M%S" UTC)
