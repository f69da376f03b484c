#pragma once

namespace orvanta {

struct Stat;

class StatSender {
public:
    void SendOne(const Stat& stat);
    void SendFPS(int32_t lod, int32_t fps, int32_t ccLevel, int32_t userLevel, int64_t memoryUsage,
                 int64_t heapAllocation);
    void SendMem(int64_t mem); // megabytes
};

} // namespace orvanta
