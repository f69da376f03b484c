#pragma once

#include "core/values/Int2.h"

namespace orvanta {

struct CapsuleDeployData {
    int64_t DeployAtServerTime = 0; // milliseconds from the start of the battle
    Int2 DeployPosition;
    int32_t DeployLength = 0;
};

class CapsuleDeployHelper { // shows the capsules in which scripted waves come down
public:
    static void AddDeployData(const CapsuleDeployData& data);
    static void RunDeployCapsuleJob(std::string_view effectCode);
    static void Clear();
};

} // namespace orvanta
