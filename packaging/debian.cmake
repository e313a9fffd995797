# Run by cpack on what it has installed, which becomes what Debian asks of a game: its command lies in games/, there is a
# changelog, and that and the manual page are packed.
set(usr ${CPACK_TEMPORARY_INSTALL_DIRECTORY}/usr)
file(RENAME ${usr}/bin ${usr}/games)

set(changelog ${usr}/share/doc/yurbel-garden/changelog)
execute_process(COMMAND git log -n 30 "--format=%w(78,2,4)* %s" WORKING_DIRECTORY ${CMAKE_CURRENT_LIST_DIR}
  OUTPUT_VARIABLE changes ERROR_QUIET)
if(NOT changes)
  set(changes "  * A new build.\n")
endif()
string(TIMESTAMP now "%a, %d %b %Y %H:%M:%S +0000" UTC)
file(WRITE ${changelog} "yurbel-garden (${CPACK_PACKAGE_VERSION}) unstable; urgency=medium\n\n${changes}\n"
  " -- ${CPACK_PACKAGE_CONTACT}  ${now}\n")
execute_process(COMMAND gzip -9nf ${changelog} ${usr}/share/man/man6/yurbel-garden.6 COMMAND_ERROR_IS_FATAL ANY)
