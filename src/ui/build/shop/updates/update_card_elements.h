#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/framework/elements/text_look.h"

class MaskedProgressBar;
struct LoadingStage;

/// The picture and the foot of a content update's card.

struct UpdateSplashScreenData {
    Ref<const Sprite> PreviewSprite;  // without a sprite the card keeps its picture
    Ref<const Material> PreviewMaterial;
    bool IsNewLabel = false, IsInfoIcon = false;
    std::function<void()> MoreInfoButtonAction;
};

class SplashScreenViewElement : public Component {
public:
    void Initialize(const Sprite* sprite, const Material* material);
    void SetColorCorrection(Color color) { _borderImage->SetColor(color); }
    void SetVisibility(bool value) { GetObject().SetActive(value); }
    static void Describe(Fields<SplashScreenViewElement>& f);

private:
    Ref<Image> _previewImage, _borderImage;
};

class SplashScreenElement : public Component {
public:
    void Initialize(const UpdateSplashScreenData& data);
    void OnMoreInfoButtonAction();
    void SetColorCorrection(Color color) { _viewElement->SetColorCorrection(color); }
    static void Describe(Fields<SplashScreenElement>& f);

private:
    Ref<Object> _newLabel;
    Ref<SplashScreenViewElement> _viewElement;
    std::function<void()> _onMoreInfoAction;
};

struct UpdateBottomElementData {
    enum class Content { Completion, YellowButton, BlueButton, YellowBar };

    std::string ButtonText, InQueueText;
    Content ContentType = Content::Completion;
    bool IsNeedAnimateDots = false, IsNoInternet = false, IsAvailableForDownload = false, IsDownloading = false;
    std::function<void()> ButtonAction;
    std::function<void()> ReinitializeUpdateItem;  // fills the whole card anew
    std::function<bool()> IsThisCurrentlyDownloadingUpdate;
};

/// The foot of an update's card: a button that downloads the update, a bar of its progress, or a button that opens it.
class BottomElement : public Component {
public:
    void Initialize(UpdateBottomElementData data);
    /// Called by the button that downloads or opens the update.
    void ButtonAction();
    void SetVisibility(bool value) { _yellowMoreButton->GetObject().Parent()->SetActive(value); }
    void CleanUp();
    static void Describe(Fields<BottomElement>& f);

protected:
    void OnEnable() override { AnimateDots(); }

private:
    /// How the download bar looks.
    struct Look {
        std::string Fill;
        TextLook Text;
        static void Describe(Fields<Look>& f);
    };
    void SetLook(const Look& look);
    void AnimateDots();
    Routine DotsAnimation();
    /// Shows the download's progress. False while this update still waits for its turn.
    bool TryVizualizeDownloading();
    void IncrementSubProgress(const LoadingStage& stage);
    void ShowNoInternetIcon();
    Sequence MakeRoomForIcon(float width, float x, float iconAlpha) const;

    Ref<Object> _completionLabel;  // optional
    Ref<RectTransform> _yellowMoreButton, _blueMoreButton;
    Ref<Label> _yellowMoreButtonText, _blueMoreButtonText, _progressLabel;
    Ref<Image> _noInternetIconImage, _fillProgressBarImage;
    Ref<MaskedProgressBar> _maskedProgressBar;
    Look _downloadingLook, _waitingLook;

    UpdateBottomElementData _data;
    RoutineHandle _dots;
    Sequence _sequence;
};
