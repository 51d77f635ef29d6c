/*
 * Builds the messages for a quest and loads the sprites they need. FormMessageStack picks the
 * source: the phrases of a dialog, which ScriptOf turns into lines, or a single line made from the
 * quest's description. Texts are looked up at once, while a pose stays a name until GetParamsAsync
 * loads it. An error leaves the list empty or shorter, and the caller has to cope with an empty
 * one.
 */
#include "ui/progression/quests/dialog/quest_dialog_service.h"

#include <algorithm>

#include "content/addressables/addressable_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/personage_data_model.h"
#include "gamedata/progression/quest_data_model.h"

namespace {

/// One step of a conversation, with the character's pose still to be loaded.
struct ScriptLine {
    QuestMessage Message;
    std::string Pose{};
};

/// The sprite of a character in a pose, or in their first pose when they lack this one.
std::string PoseOf(const CharachterItem& character) {
    const PersonageDataItem* personage = PointerHelper::LoadData<PersonageDataModel>(character.Personage);
    if (!personage) return "";
    const auto pose = std::ranges::find(personage->Poses, character.Poses, &ScriptableIntString::Key);
    // A pose that is missing and one with an empty value both fall back to FullHeight.
    return pose == personage->Poses.end() || pose->Value.empty() ? personage->FullHeight() : pose->Value;
}

void AddCharacterLines(const PhraseCharacterData& phrase, std::vector<ScriptLine>& script) {
    // One bubble serves as the pattern for the whole phrase: only its text changes in the loop,
    // and each line gets a copy.
    MessageItemParams bubble{.StartAnimation = phrase.BubbleAnimation, .ScreenSide = phrase.ScreenSide};
    if (phrase.DialogueType == DialogType::Ideas) {
        // A thought keeps the defaults for the rest, so it has neither a name nor a triangle.
        bubble.MessageType = MessageType::Thought;
    } else {
        const PersonageDataItem* speaker = PointerHelper::LoadData<PersonageDataModel>(phrase.Character.Personage);
        bubble.NameText = PointerHelper::LoadLocale(speaker ? speaker->Name : "");
        bubble.IsNeedShowTriangle = phrase.ScreenSide != ScreenSide::Center;
    }
    for (const std::string& key : phrase.Phrases) {
        bubble.MessageText = PointerHelper::LoadLocale(key);
        script.push_back({{bubble}, PoseOf(phrase.Character)});
    }
}

QuestMessage PlayersTurn(const PhrasePlayerData& phrase) {
    QuestMessage turn{{.MessageType = MessageType::Chosen}};
    for (const std::string& key : phrase.Choises) turn.Choices.push_back(PointerHelper::LoadLocale(key));
    return turn;
}

std::vector<ScriptLine> ScriptOf(const DialogDataItem& dialog) {
    Log::Info("Phrases count = {}", dialog.Phrases.size());
    std::vector<ScriptLine> script;
    for (const Phrase& phrase : dialog.Phrases) {
        // A player's turn without answers is left out, because the panel turns its next button off
        // for the turn and only a chosen answer turns it on again.
        if (!phrase.IsPlayer)
            AddCharacterLines(phrase.CharacterData, script);
        else if (phrase.PlayerData.Choises.empty())
            Log::Error("dialog {}: the player has a turn without answers", dialog.Id);
        else
            script.push_back({PlayersTurn(phrase.PlayerData)});
    }
    if (script.empty()) Log::Error("dialog {} is empty", dialog.Id);
    return script;
}

std::vector<ScriptLine> FormMessageStack(const QuestDataItem& quest) {
    if (quest.DialogId == 0 && !quest.IsDialog()) {
        Log::Error("quest {} has no dialog", quest.QuestId);
        return {};
    }
    Log::Info("Dialogid = {}", quest.DialogId);
    Log::Info("QuestId = {}", quest.QuestId);
    // An id of 0 gets this far only if IsDialog() holds, and then the description is used; an id
    // of 7 is looked up as a dialog.
    if (quest.DialogId < 1) {
        const QuestMessage description{{.MessageText = PointerHelper::LoadLocale(quest.Description)}};
        return {ScriptLine{description, PoseOf(quest.Character)}};
    }
    if (const DialogDataItem* dialog = PointerHelper::LoadData<DialogDataModel>(quest.DialogId))
        return ScriptOf(*dialog);
    Log::Error("there is no dialog {}", quest.DialogId);
    return {};
}

}  // namespace

// The parameters are taken by value, so that the coroutine owns them while it is suspended.
Task<QuestDialogPanelData> QuestDialogService::GetParamsAsync(QuestDataItem quest, std::string assetKey) {
    QuestDialogPanelData data;
    data.TargetSid = quest.Target;
    std::vector<ScriptLine> script = FormMessageStack(quest);
    for (ScriptLine& line : script) {
        const Sprite* pose = nullptr;
        // Sprites are awaited one at a time, which keeps the messages in the script's order; a
        // line without a pose gets a null sprite.
        if (!line.Pose.empty()) pose = co_await AddressableManager::LoadSprite(line.Pose, assetKey);
        line.Message.PersonageSprite = pose;
        data.Messages.push_back(std::move(line.Message));
    }
    co_return data;
}
