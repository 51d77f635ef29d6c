#pragma once
#include <filesystem>
#include <string>

/// Uploads and deletes files on the content server, for developers' tools. The program stands still until the server
/// has answered. The server's key comes from the environment as CONTENT_ADMIN_KEY.
namespace WebRequestService {

/// Puts a file into a folder of the server. `password` replaces the key unless it is empty. A file that arrives damaged
/// is sent once more, unless `isNeedReUpload` says that this is the second time. Throws `std::runtime_error` when the
/// server does not take the file.
void SendFileToServer(const std::filesystem::path& filePath, const std::string& serverFilePath,
                      const std::string& fileName, const std::string& password, bool isNeedReUpload);
/// Deletes the files of this build's version in a folder of the server.
void SendWipeContentRequest(const std::string& serverFilePath);
/// The checksum by which the server knows that a file has arrived whole.
std::string CalculateMD5(const std::filesystem::path& filePath);

}  // namespace WebRequestService
