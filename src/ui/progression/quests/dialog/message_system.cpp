#include "ui/progression/quests/dialog/message_system.h"

#include <array>

#include "engine/motion/animator.h"
#include "engine/ui/label.h"

namespace {

struct BubblePlace {
    float Anchor, Pivot, X, Mirror;
};
/// Where speech bubbles hang, in the order of `ScreenSide`.
constexpr std::array<BubblePlace, 3> BubblePlaces{{{0, 0, -110, 1}, {1, 0, 110, -1}, {0.5f, 0.5f, 0, 1}}};
/// The animation clips of speech bubbles, in the order of `DialogBubbleAnimation`.
constexpr std::array BubbleClips{"Default", "Gentle", "Loud", "Slam", "PlayerPhrase", "None"};

/// Returns the table's row for a value from the design data; the first row for a value beyond the table.
template <class Table, class Enum>
auto RowFor(const Table& table, Enum value) {
    return table[std::size_t(value) < table.size() ? std::size_t(value) : 0];
}

}  // namespace

void MessageItem::Initialize(const Params& params) {
    _messageText->SetText(params.MessageText);
    _nameText->SetText(params.NameText);
    _nameBubble->SetActive(!params.NameText.empty());
    _triangle->SetActive(params.IsNeedShowTriangle);
    _messageBubble->SetActive(params.MessageType == MessageType::Message);
    _thoughtBubble->SetActive(params.MessageType == MessageType::Thought);
    SetMessageSide(params.ScreenSide);
    _animator->Play(RowFor(BubbleClips, params.StartAnimation));
}

void MessageItem::SetMessageSide(ScreenSide side) {
    const BubblePlace place = RowFor(BubblePlaces, side);
    RectTransform& area = *Get<RectTransform>();
    area.SetAnchors({{place.Anchor, 1}, {place.Anchor, 1}});
    area.SetPivot({place.Pivot, 1});
    area.SetAnchoredPosition({place.X, 0});
    // Mirrors the speech bubble for its side of the screen, and its words once more, so that they can be read.
    for (Object* object : {&GetObject(), &_messageText->GetObject(), &_nameText->GetObject()})
        object->SetScale(Vec2(place.Mirror, 1));
}

void MessageItem::Describe(Fields<MessageItem>& f) {
    f("messageText", &MessageItem::_messageText);
    f("nameText", &MessageItem::_nameText);
    f("animator", &MessageItem::_animator);
    f("triangle", &MessageItem::_triangle);
    f("messageBubble", &MessageItem::_messageBubble);
    f("thoughtBubble", &MessageItem::_thoughtBubble);
    f("nameBubble", &MessageItem::_nameBubble);
}
