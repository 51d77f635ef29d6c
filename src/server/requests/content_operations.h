#pragma once
#include <filesystem>
#include <string>

/// What developers' tools do on the content server. They hold up the program until the server has answered. It asks for
/// a key, which comes from the environment as CONTENT_ADMIN_KEY.
namespace WebRequestService {

/// Puts a file into a folder of the server; `password` goes in place of the key. One that arrives damaged is sent once
/// more, unless this is the second time already. Throws `std::runtime_error` when the server does not take it.
void SendFileToServer(const std::filesystem::path& filePath, const std::string& serverFilePath,
                      const std::string& fileName, const std::string& password, bool isNeedReUpload);
/// Deletes what lies in a folder of the server for this version.
void SendWipeContentRequest(const std::string& serverFilePath);
/// By which the server knows that a file has arrived whole.
std::string CalculateMD5(const std::filesystem::path& filePath);

}  // namespace WebRequestService
