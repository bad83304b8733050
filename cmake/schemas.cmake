# schemas(game/protocol): builds the message classes of a folder's .proto files, in the build tree. Include them as
# "game/protocol/user.pb.h"; folders that use them name game-protocol-schemas.
find_package(Protobuf REQUIRED)

function(schemas path)
  file(GLOB schemas CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${path}/*.proto)
  set(into ${CMAKE_BINARY_DIR}/generated/${path})
  set(sources ${schemas})
  list(TRANSFORM sources REPLACE ".*/(.*)\\.proto" "${into}/\\1.pb.cc")
  set(headers ${sources})
  list(TRANSFORM headers REPLACE "\\.cc$" ".h")
  file(MAKE_DIRECTORY ${into})
  add_custom_command(OUTPUT ${sources} ${headers} DEPENDS ${schemas} COMMENT "Making message classes of ${path}"
                     COMMAND protobuf::protoc --proto_path=${CMAKE_SOURCE_DIR}/${path} --cpp_out=${into} ${schemas} VERBATIM)

  string(REPLACE "/" "-" name ${path}-schemas)
  add_library(${name} STATIC ${sources})
  target_compile_options(${name} PRIVATE -w -O1 -fno-sanitize=all)  # generated code, and not critical for speed
  target_include_directories(${name} SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/generated)
  target_link_libraries(${name} PUBLIC protobuf::libprotobuf)
endfunction()
