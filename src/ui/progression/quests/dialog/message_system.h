#pragma once
#include "ui/framework/lists/item_pool.h"
#include "ui/progression/quests/dialog/quest_dialog_service.h"

class Animator;
class Label;

/// A cloud with what somebody says or thinks, drawn for a speaker at its left and mirrored for the other side.
class MessageItem : public Component {
public:
    using Params = MessageItemParams;
    void Initialize(const Params& params);
    static void Describe(Fields<MessageItem>& f);

private:
    void SetMessageSide(ScreenSide side);

    Ref<Label> _messageText, _nameText;
    Ref<Animator> _animator;
    Ref<Object> _triangle, _messageBubble, _thoughtBubble, _nameBubble;
};

/// The room between the two characters of a dialog, from whose upper edge the bubbles hang.
class MessageSystem : public Component {
public:
    void AddMessage(const MessageItem::Params& params) { _items.Take(params.MessageText).Initialize(params); }
    void CleanUp() { _items.ReturnAll(); }
    static void Describe(Fields<MessageSystem>& f) { f("items", &MessageSystem::_items); }

private:
    ItemPool<MessageItem> _items;
};
