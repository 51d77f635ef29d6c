/*
 * Models dialogs as nested lists: a dialog has phrases, and a phrase has a part for the player and
 * a part for a character. The texts are held as keys, not as wording. DialogDataModel makes the
 * dialogs a list whose key is their Id.
 */
#pragma once
#include "gamedata/common/character_item.h"
#include "gamedata/list_model.h"

enum class ScreenSide { Left, Right, Center };
// None is the last value, 5, and not the zero value, so a zeroed field means Default.
enum class DialogBubbleAnimation { Default, Gentle, Loud, Slam, PlayerPhrase, None };
enum class DialogType { Default, Ideas };

/// The answers from which the player may choose in a dialog.
struct PhrasePlayerData {
    std::vector<std::string> Choises;  // text keys
    static void Describe(auto& f) { f("Choises", &PhrasePlayerData::Choises, RowsOrObject); }
};
// The member ScreenSide has the same name as its enum and hides it inside this struct, so the type
// has to be written with a leading "::".
struct PhraseCharacterData {
    CharachterItem Character;
    ::ScreenSide ScreenSide = ::ScreenSide::Left;
    std::vector<std::string> Phrases;  // text keys, one bubble each
    DialogBubbleAnimation BubbleAnimation = DialogBubbleAnimation::Default;
    DialogType DialogueType = DialogType::Default;
    int Icon = 0;
    static void Describe(auto& f) {
        using P = PhraseCharacterData;
        f("Character", &P::Character);
        f("ScreenSide", &P::ScreenSide);
        f("Phrases", &P::Phrases, RowsOrObject);
        f("BubbleAnimation", &P::BubbleAnimation);
        f("DialogueType", &P::DialogueType);
        f("Icon", &P::Icon);
    }
};
// Both parts exist in every phrase, whatever IsPlayer says, so code must look at the flag before
// it picks one. A phrase that leaves the flag out counts as a character's.
struct Phrase {
    bool IsPlayer = false;
    PhrasePlayerData PlayerData;
    PhraseCharacterData CharacterData;
    static void Describe(auto& f) {
        f("IsPlayer", &Phrase::IsPlayer);
        f("PlayerData", &Phrase::PlayerData);
        f("CharacterData", &Phrase::CharacterData);
    }
};
struct DialogDataItem {
    int Id = 0;
    std::string Title;
    std::vector<Phrase> Phrases;
    static void Describe(auto& f) {
        f("_id", &DialogDataItem::Id);
        f("Title", &DialogDataItem::Title);
        f("Phrases", &DialogDataItem::Phrases, RowsOrObject);
    }
};
struct DialogDataCollection {
    std::vector<DialogDataItem> Data;
    static void Describe(auto& f) { f("Data", &DialogDataCollection::Data); }
};
class DialogDataModel final : public ListModel<&DialogDataCollection::Data, &DialogDataItem::Id> {};
