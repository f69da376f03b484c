#pragma once

namespace orvanta {

class ConfigQueryHelpers;
class LibModel;

class ZergDeployHelper { // what deploying a zerg costs
public:
    static int32_t ResourceRequired(LibModel& model, const ConfigQueryHelpers& queries, int32_t cellId);
};

} // namespace orvanta
