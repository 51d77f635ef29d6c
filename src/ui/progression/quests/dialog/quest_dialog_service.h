#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"
#include "engine/scene/routine.h"
#include "gamedata/progression/dialog_data_model.h"

struct QuestDataItem;

enum class MessageType { Message, Chosen, Thought };

struct MessageItemParams {
    std::string MessageText{}, NameText{};  // without a name the bubble has no name plate
    DialogBubbleAnimation StartAnimation = DialogBubbleAnimation::Default;
    ::ScreenSide ScreenSide = ::ScreenSide::Left;
    bool IsNeedShowTriangle = false;
    ::MessageType MessageType = ::MessageType::Message;
};

/// One step of a conversation: a character's line, or the player's turn.
struct QuestMessage {
    MessageItemParams MessageParams{};
    Ref<const Sprite> PersonageSprite{};
    std::vector<std::string> Choices{};

    bool IsChosen() const { return MessageParams.MessageType == MessageType::Chosen; }
};

struct QuestDialogPanelData {
    int TargetSid = 0;  // the kind of building at which the camera looks
    std::deque<QuestMessage> Messages;
};

/// Turns a quest's dialog, or else its description, into the steps of a conversation. What cannot be played is logged
/// and left out. The characters' pictures are loaded under `assetKey`.
namespace QuestDialogService {

Task<QuestDialogPanelData> GetParamsAsync(QuestDataItem quest, std::string assetKey);

}  // namespace QuestDialogService
