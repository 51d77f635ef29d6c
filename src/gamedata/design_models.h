#pragma once
#include <vector>

#include "gamedata/scriptable_object_base.h"

const std::vector<DesignModelType>& AllDesignModels();
std::unique_ptr<DesignModel> MakeDesignModel(std::string_view name);

// The classes of models by theme. Each list has a source of its own, beside its models, since they take long to
// compile.
std::vector<DesignModelType> TextModels();
std::vector<DesignModelType> CommonModels();
std::vector<DesignModelType> EconomyModels();
std::vector<DesignModelType> UnitModels();
std::vector<DesignModelType> FacilityModels();
std::vector<DesignModelType> WorldModels();
std::vector<DesignModelType> LifeModels();
std::vector<DesignModelType> ProgressionModels();
std::vector<DesignModelType> OfferModels();
std::vector<DesignModelType> GiftModels();
std::vector<DesignModelType> PresentationModels();
