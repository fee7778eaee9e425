# What `cmake --install` puts below one folder, and `cpack` into a Debian package: the program, its data,
# and its place in the desktop's menu. The program finds the data from where it lies itself.

# Whoever installs it, everybody can play.
set(CMAKE_INSTALL_DEFAULT_DIRECTORY_PERMISSIONS
    OWNER_READ OWNER_WRITE OWNER_EXECUTE GROUP_READ GROUP_EXECUTE WORLD_READ WORLD_EXECUTE)

install(TARGETS hospital)
install(DIRECTORY Game/Resources Game/Scenes DESTINATION share/hospital/Game PATTERN "*.md" EXCLUDE)
install(DIRECTORY Game/Shipped DESTINATION share/hospital/Game OPTIONAL)
install(FILES app/help.txt DESTINATION share/hospital/app)
install(FILES app/copyright DESTINATION share/doc/hospital)
execute_process(COMMAND gzip -9n INPUT_FILE ${PROJECT_SOURCE_DIR}/app/changelog
                OUTPUT_FILE ${PROJECT_BINARY_DIR}/changelog.gz COMMAND_ERROR_IS_FATAL ANY)
install(FILES ${PROJECT_BINARY_DIR}/changelog.gz DESTINATION share/doc/hospital
        RENAME changelog.Debian.gz)

install(CODE "set(source \"${PROJECT_SOURCE_DIR}\")
set(build \"${PROJECT_BINARY_DIR}\")
set(PROJECT_VERSION ${PROJECT_VERSION})")
install(SCRIPT cmake/InstallTexts.cmake)
install(FILES ${PROJECT_BINARY_DIR}/hospital.desktop DESTINATION share/applications)
install(FILES ${PROJECT_BINARY_DIR}/hospital.metainfo.xml
        DESTINATION share/metainfo RENAME com.tavimor.hospital.metainfo.xml)
install(FILES ${PROJECT_BINARY_DIR}/hospital.6.gz DESTINATION share/man/man6)
install(FILES Game/Resources/Pictures/Icon.svg
        DESTINATION share/icons/hicolor/scalable/apps RENAME hospital.svg)

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_FILE_NAME hospital)
set(CPACK_PACKAGE_DIRECTORY ${PROJECT_SOURCE_DIR}/build)
set(CPACK_PACKAGE_CONTACT "Tavimor <hospital@tavimor.invalid>")  # no address is known
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "game for children who can't read yet, in a hospital")
set(CPACK_PACKAGE_DESCRIPTION "Cats, other animals and dolls wait to be treated. The child brings
each to the room it needs, examines and treats it there with its own
finger, and gets it home healthy.")
set(CPACK_SET_DESTDIR ON)  # so that the entry names the place where the program will lie
set(CPACK_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_INSTALL_DEFAULT_DIRECTORY_PERMISSIONS ${CMAKE_INSTALL_DEFAULT_DIRECTORY_PERMISSIONS})
set(CPACK_DEBIAN_PACKAGE_SECTION education)  # in the section games, programs lie in /usr/games
set(CPACK_HOSPITAL_PROGRAM ${PROJECT_BINARY_DIR}/hospital)
set(CPACK_PROJECT_CONFIG_FILE ${PROJECT_SOURCE_DIR}/cmake/PackageDepends.cmake)
include(CPack)
