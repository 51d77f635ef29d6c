# The build step of `digest_of_sources` in targets.cmake.
foreach(source IN LISTS SOURCES)
  file(SHA1 ${source} own)
  string(SHA1 digest "${digest}${own}")
endforeach()
file(WRITE digests/${NAME}.cpp "const char* ${NAME} = \"${digest}\";\n")
