#pragma once
#include "content/loaded_content.h"
#include "economy/events/event_listener.h"
#include "engine/app/application.h"
#include "server/configuration/app_config_root.h"
#include "start/entry_point.h"
#include "start/managers_keeper.h"
#include "support/temporary_folder.h"

/// A few of the game's managers on the real engine and store, without server, scene or windows: for rules that are
/// best tested on a handful of design rows written by the test. Everything else uses `GameTest`.
class PartialGame {
public:
    /// `folder` holds the content, and gets the store. The managers are made in the game's own order, but not loaded.
    PartialGame(const TemporaryFolder& folder, const ManagersKeeper::Types& wanted);
    ~PartialGame();

    template <class... T>
    static ManagersKeeper::Types TypesOf() {
        return {&TypeOfManager<T>()...};
    }

    /// Loads all its managers, as the entry point would; a later load unloads them first.
    void Load(GameState state);
    /// Reads one manager's record and loads that manager alone.
    void Load(const ManagerType& type, GameState state);

    Application& App() { return _application; }

private:
    /// The classes of design data have to be known before any content is read.
    struct Models {
        Models();
    };

    Application _application;
    Models _models;
    AppConfigRoot _config;
    SaveSystem _saves{_application.FrameEnding};
    LoadedContent _content;
    EventListener _events;
    PlayState _play;
    Managers _managers;
};
