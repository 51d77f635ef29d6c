#pragma once
#include <cstddef>
#include <string>

#include "support/running_game.h"
#include "support/temporary_folder.h"

/// The whole game for benchmarks, with a new player's city on the screen.
///
///     void OpenTheShop(benchmark::State& state) {
///         MeasuredGame game;
///         game.Play("do give 101 500");
///         for (auto _ : state) { ...; game.Frame(); }
///     }
class MeasuredGame {
public:
    /// A stepped clock makes every run the same. With the machine's, long work is cut into frames as on a phone.
    explicit MeasuredGame(Clock::Kind clock = Clock::Kind::Stepped);

    /// Steps of a drive. Throws when one fails.
    void Play(const std::string& steps);
    /// Plants trees until so many units stand in the city.
    void Fill(int units);

    /// For other programs of the project, such as its tools.
    static Application::Options OptionsWith(Clock::Kind clock, const std::filesystem::path& data);

    /// That this thread has used. The game's clock cannot measure: a stepped one stands still during a frame.
    static double ProcessorSeconds();

    /// A virtual machine may have lent its free memory to others, and getting it back can take longer than a whole
    /// start. Called before a start whose time counts.
    static void GetMemoryBack();

    struct Cost {
        double Seconds;  // processor time of the game's own work, without drawing
        std::size_t Allocations;
    };
    Cost Frame();

    struct Load {
        double Seconds = 0, LongestFrame = 0;
    };
    /// Runs frames until the city can be played. Throws when the load fails or does not end.
    Load FinishLoading();
    /// Loads the city anew from its save.
    Load Reload();

private:
    const TemporaryFolder _folder;
    double _workEnded = 0;
    RunningGame _game;
};
