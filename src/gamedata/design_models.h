#pragma once
#include <vector>

#include "gamedata/scriptable_object_base.h"

/// The classes of all design data models that files may contain.
const std::vector<DesignModelType>& AllDesignModels();
std::unique_ptr<DesignModel> MakeDesignModel(std::string_view name);

// The classes of models by theme. Each list is made beside its models, in a source of its own, since they take long to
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
