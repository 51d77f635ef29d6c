#pragma once
#include <vector>

#include "gamedata/scriptable_object_base.h"

/// Every class of models that a file may bring.
const std::vector<DesignModelType>& AllDesignModels();
std::unique_ptr<DesignModel> MakeDesignModel(std::string_view name);

// By theme, each beside its models: they take long to compile, so each does it for itself.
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
