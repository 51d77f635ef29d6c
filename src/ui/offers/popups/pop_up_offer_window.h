#pragma once
#include <optional>
#include <string>
#include <vector>

#include "content/addressables/addressable_manager.h"
#include "ui/framework/windows/window.h"

class Graphic;
class HorisontalScrollWithDots;
class OfferState;
class PopUpPanelBase;
enum class PopUpPrefabType;

struct PopUpOfferWindowParams : IWindowParams {
    explicit PopUpOfferWindowParams(int offerId) : OfferId(offerId) {}
    int OfferId;  // the offer whose page is shown first
};

/// A carousel of all current offers: those for the first payment, the piggy bank, the bank's sale, and pop-up offers.
/// The window's template names a template for each kind of page; the pages are made at each opening, once the atlases
/// are loaded.
class PopUpOfferWindow : public Window<PopUpOfferWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    void Show() override;
    void Refresh() override;
    /// The blurred city behind the pages.
    Graphic& Blur() const { return *_blur; }
    static void Describe(Fields<PopUpOfferWindow>& f);

protected:
    void InitialInitialize() override;
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnClosed() override;
    std::string AssetKey() const override { return "PopUpOfferWindow"; }

private:
    struct PanelPrefab {
        PopUpPrefabType Kind{};
        std::string Template;
        static void Describe(Fields<PanelPrefab>& f);
    };
    struct WantedPage {
        PopUpPrefabType Kind;
        int OfferId;
        Ref<OfferState> State{};  // null for the piggy bank and the bank's sale
    };
    static std::vector<WantedPage> WantedPages(int requestedId);
    Routine LoadPanel(WantedPage page);
    void ShowPages(std::optional<int> offerId);
    PopUpPanelBase* PageInView() const;
    void DestroyPages();
    static void DestroyPage(const Ref<PopUpPanelBase>& page);

    std::vector<PanelPrefab> _popUpPanelPrefabs;
    std::vector<AssetReference> _atlasReferences;
    Ref<Object> _panelParent;
    Ref<HorisontalScrollWithDots> _scrollWithDots;
    Ref<Graphic> _blur;
    std::vector<Ref<PopUpPanelBase>> _panelInstants;
};
