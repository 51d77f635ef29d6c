/*
 * Shows a daily quest's progress as labelled stages, each with a cover that is clear once the
 * stage is done, and a bar. InitializeByDefault sets only the texts, Initialize sets covers and
 * bar at once, and Finished fades a single cover.
 */
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/motion/motion.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"

/// The strip with a daily quest's stages on its card. There is no such card so far.
class QuestDailyStages : public Component {
public:
    struct ParamsByDefault {
        std::vector<std::string> StagesText;
        std::string TitleText;
    };
    struct Params {
        float ProgressValue = 0;
        int CompletedStages = 0;
    };

    void InitializeByDefault(const ParamsByDefault& params) {
        _title->SetText(params.TitleText);
        // Stops at the shorter of the two lists, so labels without a text of their own keep what
        // they had.
        for (std::size_t i = 0; i < std::min(params.StagesText.size(), _labels.size()); ++i)
            _labels[i]->SetText(params.StagesText[i]);
    }
    void Initialize(const Params& params) {
        // CompletedStages is a count, not an index: 2 clears covers 0 and 1 and leaves the rest at
        // 0.3.
        for (std::size_t i = 0; i < _covers.size(); ++i)
            _covers[i]->SetAlpha(int(i) < params.CompletedStages ? 0 : 0.3f);
        _slider->SetValue(params.ProgressValue);
    }
    void DefaultReset() { Initialize(Params()); }
    /// Animates that a stage is reached, or has to be reached again.
    void Finished(std::size_t stage, bool isFinished) {
        // A stage without a cover makes at() throw.
        Motion::Play(FadeTo(_covers.at(stage), isFinished ? 0 : 0.4f, 0.3f));
    }

    static void Describe(Fields<QuestDailyStages>& f) {
        f("title", &QuestDailyStages::_title);
        f("labels", &QuestDailyStages::_labels);
        f("covers", &QuestDailyStages::_covers);
        f("slider", &QuestDailyStages::_slider);
    }

private:
    Ref<Label> _title;
    std::vector<Ref<Label>> _labels;
    std::vector<Ref<Image>> _covers;
    Ref<ProgressBar> _slider;
};
