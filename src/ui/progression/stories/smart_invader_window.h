#pragma once
#include <functional>
#include <vector>

#include "gamedata/units/cars_citizen_data_model.h"
#include "ui/framework/windows/window.h"

class Image;
class Label;

struct SmartInvaderWindowParams : IWindowParams {
    StoryDataItem Story;
    int TellerSid = 0;
    std::function<void()> OnStoryViewed;
};

/// A character's story with two photos and four answers, each with its own reward. Only an answer closes the window.
class SmartInvaderWindow : public Window<SmartInvaderWindowParams> {
public:
    /// Pays the reward of an answer; `userChoice` counts them from 1.
    void GetReward(int userChoice);
    static void Describe(Fields<SmartInvaderWindow>& f);

protected:
    std::string AssetKey() const override { return "SmartInvaderWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override { _params = nullptr; }

private:
    Ref<Object> _panel;
    Ref<Label> _title, _text;
    std::vector<Ref<Image>> _photos;
    std::vector<Ref<Label>> _answers;
    Ref<Params> _params;  // the story, until it is answered
};
