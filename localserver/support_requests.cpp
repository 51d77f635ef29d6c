/*
 * Answers two kinds of player requests, promo codes and problem reports, and reads the latest
 * report back for test scripts. A code is looked up and checked against the player's records, and
 * the answer says whether it pays. A report becomes three files in a numbered folder under the
 * server's reports folder. The folders themselves are the only count of reports, so writer and
 * reader share the same numbering and file names.
 */
#include "localserver/support_requests.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/core/codec.h"
#include "engine/core/text/strings.h"
#include "engine/render/pictures/picture_file.h"
#include "localserver/game_server.h"
#include "localserver/save_exchange.h"

void PromoCode::Material::Describe(Fields<Material>& f) {
    f("Key", &Material::Key);
    f("Value", &Material::Value);
}

void PromoCode::Describe(Fields<PromoCode>& f) {
    f("Id", &PromoCode::Id);
    f("Code", &PromoCode::Code);
    f("Reward", &PromoCode::Reward);
}

namespace {

struct SentCode {
    std::string Blink;
    static void Describe(Fields<SentCode>& f) { f("Blink", &SentCode::Blink); }
};

// Either trace of an earlier use is enough to refuse: the player's record of used codes, or a save
// that names the code, as "promo-7" for the code with id 7.
bool MayUse(const Players& players, const std::string& player, int codeId) {
    return players.Exists(player) && !players.HasUsedCode(player, codeId) &&
           !IsNamedInSave(players, player, fmt::format("promo-{}", codeId));
}

std::string TakePromoCode(GameServer& server, const GameRequest& request) {
    SentCode sent;
    FromJson(request.data, sent);
    // The player's text is trimmed and put in capitals, so " gift5 " finds GIFT5. The listed codes
    // must themselves be in capitals to be found.
    const auto code = std::ranges::find(server.PromoCodes, ToUpper(Trim(sent.Blink)), &PromoCode::Code);
    const bool isKnown = code != server.PromoCodes.end();
    // The order matters: `code` may only be read when it was found.
    const bool pays = isKnown && MayUse(server.Players(), request.uID, code->Id);
    // An unknown code answers with id 0, a known one that does not pay with its own id; both have
    // a false state and an empty reward.
    return Json{
        {"Id", isKnown ? code->Id : 0}, {"State", pays}, {"Reward", ParseJson(pays ? ToJson(code->Reward) : "[]")}}
        .dump();
}

// ---- reports

struct SentReport {
    std::string Email, UserDescription, ScreenshotData;
    std::vector<std::string> ConsoleLog;
    OrderedMap<std::string, std::string> SystemInformation;

    static void Describe(Fields<SentReport>& f) {
        f("Email", &SentReport::Email);
        f("UserDescription", &SentReport::UserDescription);
        f("ConsoleLog", &SentReport::ConsoleLog);
        f("SystemInformation", &SentReport::SystemInformation);
        f("ScreenshotData", &SentReport::ScreenshotData);
    }
};

constexpr const char *LetterFile = "letter.txt", *ReportLogFile = "log.txt", *ScreenshotFile = "screenshot.png";

std::filesystem::path ReportFolder(const GameServer& server, int number) {
    return server.ReportsFolder / std::to_string(number);
}

// Counts up from 1 and stops at the first number without a folder, so the numbers must have no
// gaps: with 1, 2 and 4 the result is 2.
int CountReports(const GameServer& server) {
    int count = 0;
    while (std::filesystem::exists(ReportFolder(server, count + 1))) ++count;
    return count;
}

/// Keeps a player's report in a new folder. Nothing that was sent becomes part of a path.
std::string KeepReport(GameServer& server, const GameRequest& request) {
    SentReport report;
    FromJson(request.data, report);
    // Decoded before anything is written, so that an unreadable picture leaves no folder behind.
    const std::optional<std::string> picture = FromBase64(report.ScreenshotData);
    if (!picture) throw RefusedRequest(Refusal::CorruptedRequest, "the screenshot cannot be read");
    std::string log;
    for (const auto& [name, value] : report.SystemInformation) log += name + ": " + value + "\n";
    // The leading line break leaves a blank line between the system information and the console.
    // Two entries and three console lines give five line breaks, which is what `KeptReports`
    // counts as `logLines`.
    for (const std::string& line : report.ConsoleLog) log += "\n" + line;

    const std::filesystem::path folder = ReportFolder(server, CountReports(server) + 1);
    std::error_code error;  // ignored: without the folder, writing the files fails
    std::filesystem::create_directories(folder, error);
    const auto keep = [&](const char* name, const std::string& bytes) {
        // The flush brings write errors out while the stream can still be tested; otherwise they
        // would appear only as it closes, unnoticed.
        if (!(std::ofstream(folder / name, std::ios::binary) << bytes << std::flush))
            throw RefusedRequest(Refusal::CorruptedRequest, "the report cannot be kept");
    };
    keep(LetterFile, report.Email + "\n" + report.UserDescription);
    keep(ReportLogFile, log);
    keep(ScreenshotFile, *picture);
    return "[]";
}

}  // namespace

void AddSupportRequests(GameServer& server) {
    server.On("blink/take", TakePromoCode);
    server.On("support/report", KeepReport);
}

Json KeptReports(const GameServer& server) {
    // The count is also the number of the newest folder, which is the one read below.
    const int count = CountReports(server);
    if (count == 0) return {{"count", 0}};
    const auto read = [&](const char* name) {
        std::ostringstream bytes;
        // A file that cannot be opened reads as empty text.
        bytes << std::ifstream(ReportFolder(server, count) / name, std::ios::binary).rdbuf();
        return bytes.str();
    };
    const std::string picture = read(ScreenshotFile);
    const Int2 size = PictureReader(picture).Size();
    return {{"count", count},
            {"letter", read(LetterFile)},
            {"logLines", std::ranges::count(read(ReportLogFile), '\n')},
            {"picture", {size.x, size.y}}};
}
