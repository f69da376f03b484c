#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class ConfigQueryHelpers;
class Dictionary;
class LibModel;

// What it costs in a battle to deploy the zerg of a cell, and the larvae that are left for it.
class ZergDeployHelper {
public:
    ZergDeployHelper(LibModel& model, const ConfigQueryHelpers& queries);

    int32_t ResourceHave() const { return _resourceHave; }
    Event<> ResourceHaveChanged;
    int32_t ZergClass(int32_t cellId) const;
    bool CellIsValid(int32_t cellId) const { return ZergClass(cellId) > 0; }
    int32_t ResourceRequired(int32_t cellId) const { return ResourceRequired(_model, _queries, cellId); }
    bool CanDeploy(int32_t cellId) const { return CellIsValid(cellId) && _resourceHave >= ResourceRequired(cellId); }
    bool DeployZerg(int32_t cellId); // pays for it

    static int32_t ResourceRequired(LibModel& model, const ConfigQueryHelpers& queries, int32_t cellId);
    static int32_t GetResourcesRequired(const Dictionary* unitConfig, int32_t initialCost, int32_t deployedTimes);

private:
    LibModel& _model;
    const ConfigQueryHelpers& _queries;
    int32_t _resourceHave;
};

} // namespace orvanta
