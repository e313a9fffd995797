# Run by cpack. Every package is newer than the last, or apt would keep the old game, and names the release that it was
# built on, which is the one that it serves: 1.0.0+20261227.153000~debian13.
cmake_host_system_information(RESULT release QUERY DISTRIB_INFO)
if(NOT release_VERSION_ID)
  set(release_VERSION_ID ${release_VERSION_CODENAME})
endif()
string(TIMESTAMP now %Y%m%d.%H%M%S UTC)
string(APPEND CPACK_PACKAGE_VERSION +${now}~${release_ID}${release_VERSION_ID})
