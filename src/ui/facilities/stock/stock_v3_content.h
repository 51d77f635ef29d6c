#pragma once

enum class StockSection { Material, UnitLimited, UnitUnlimited };

/// What fills the stock window below its tabs.
class IStockV3Content {
public:
    virtual ~IStockV3Content() = default;

    virtual StockSection Section() const = 0;
    virtual void Initialize() = 0;
    virtual void CleanUp() = 0;
    virtual void Select() = 0;
    virtual void Deselect() = 0;
};
