/*
 * Checks the id of an installation, the numbers of languages and which addresses may be opened. A
 * real device reads its surroundings, while a driven one gives fixed answers.
 */
#include "engine/device/device.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/log.h"
#include "support/temporary_folder.h"

namespace {
// Makes a new device for each call, so an id that comes back a second time must have been kept in
// the folder.
std::string IdIn(const std::filesystem::path& folder) {
    return Device(Device::Kind::Real, folder, "1").Id();
}

TEST(DeviceTest, KeepsItsIdWithTheInstallation) {
    Log log([](Log::Level, std::string_view) {});
    const TemporaryFolder folder;
    const std::string id = IdIn(folder / "a");
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(IdIn(folder / "a"), id);
    EXPECT_NE(IdIn(folder / "b"), id);
}

TEST(DeviceTest, KnowsLanguagesByTheirNumbers) {
    // Country and encoding may follow the language, after an underscore or a hyphen. "C" names no
    // language and gives no number.
    EXPECT_EQ(Device::LanguageOf("ru_RU.UTF-8"), 30);
    EXPECT_EQ(Device::LanguageOf("pt-BR"), 28);
    EXPECT_EQ(Device::LanguageOf("uk"), 38);
    EXPECT_EQ(Device::LanguageOf("C"), std::nullopt);
    const TemporaryFolder folder;
    setenv("LANG", "de_AT.UTF-8", 1);
    // LANGUAGE could otherwise override LANG on the machine that runs the test.
    unsetenv("LANGUAGE");
    EXPECT_EQ(Device(Device::Kind::Real, folder.Path(), "1").Language(), 15);
    EXPECT_EQ(Device(Device::Kind::Driven, folder.Path(), "1").Language(), 10);
}

TEST(DeviceTest, OpensOnlyWebAddresses) {
    Log log([](Log::Level, std::string_view) {});
    const TemporaryFolder folder;
    Device device(Device::Kind::Driven, folder.Path(), "1");
    EXPECT_TRUE(device.OpenAddress("https://example.org/privacy"));
    EXPECT_FALSE(device.OpenAddress("file:///etc/passwd"));
    EXPECT_FALSE(device.OpenAddress("javascript:alert(1)"));
    // The refused addresses have not replaced the one opened before.
    EXPECT_EQ(device.OpenedAddress(), "https://example.org/privacy");
}
}  // namespace
