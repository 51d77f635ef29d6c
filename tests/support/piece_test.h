#pragma once
#include "engine/assets/files.h"
#include "engine/scene/template.h"
#include "support/game_test.h"
#include "ui/framework/ui_system.h"

/// For pieces that many windows share, or none holds yet: each is put over the running city by itself.
class PieceTest : public GameTest {
protected:
    static constexpr int Coins = 3, Happiness = 9, Planks = 101, Flour = 103;

    /// From a template of the game.
    template <class T>
    static T& Show(const std::string& name) {
        return *Templates::Get().Create<T>(name, &UISystem::Canvas().GameObject());
    }
    /// From a template of the test's own.
    Object& Make(const std::string& text) {
        folder.Write("pieces/templates/piece.json", text);
        if (!std::exchange(_isFolderKnown, true)) Files::Get().AddFolder(folder / "pieces");
        Templates::Get().Reload();
        return *Templates::Get().Create("piece", &UISystem::Canvas().GameObject());
    }

private:
    bool _isFolderKnown = false;  // by the running game
};
