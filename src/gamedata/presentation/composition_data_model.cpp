/*
 * Answers three lookups over the loaded compositions and worker animations. OnLoad indexes the
 * compositions by name, and GetData reads only that index, so it finds nothing before OnLoad has
 * run. GetCulture and GetAnimationMapping scan the lists themselves.
 */
#include "gamedata/presentation/composition_data_model.h"

#include <algorithm>

void CompositionDataModel::OnLoad() {
    // Keys and values point into _dataCollection, so that vector must not change afterwards. Of
    // two equal names the first stays.
    for (const CompositionData& data : _dataCollection) _cachedDataCollection.try_emplace(data.Name, &data);
}

const CompositionData* CompositionDataModel::GetData(std::string_view stateName) const {
    const auto found = _cachedDataCollection.find(stateName);
    return found == _cachedDataCollection.end() ? nullptr : found->second;
}

std::vector<const CompositionData*> CompositionDataModel::GetCulture(std::string_view stateName) const {
    const std::string part = std::string(stateName) + "_";
    std::vector<const CompositionData*> stages;
    for (const CompositionData& data : _dataCollection)
        if (data.Name.find(part) != std::string::npos) stages.push_back(&data);
    return stages;
}

const ::AnimationMapping* CompositionDataModel::GetAnimationMapping(std::string_view elementName) const {
    std::size_t start = elementName.size();
    // Steps back over three underscores, so "A_B_c_D" gives "b_c_d" once it is in lower case. With
    // fewer underscores the whole name is used. The test for 0 keeps start - 1 from wrapping
    // round.
    for (int part = 0; part < 3 && start != elementName.npos; ++part)
        start = start == 0 ? elementName.npos : elementName.rfind('_', start - 1);
    std::string name(start == elementName.npos ? elementName : elementName.substr(start + 1));
    for (char& c : name)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    for (const ::AnimationMapping& mapping : AnimationMapping)
        if (std::ranges::find(mapping.ElementDataNames, name) != mapping.ElementDataNames.end()) return &mapping;
    return nullptr;
}
