#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

struct CatalogResolutionResult {
    std::string FinalCatalogUrl;
    std::string WorkingCdnBase; // scheme and host that addresses are to be rewritten to; "" = as they are
    bool Success = false;
};

struct CandidateUrl {
    std::string Url, CdnBase;
};

// Finds a host that serves the asset catalogue when the first one can't be reached from here.
class CdnDnsFallback {
public:
    explicit CdnDnsFallback(LoggerOf<CdnDnsFallback>& logger) : _logger(logger) {}

    CatalogResolutionResult LastResolvedResult;

    Task<CatalogResolutionResult> ResolveWorkingCatalogUrl(std::string catalogPath, std::vector<std::string> cdnBases);
    void InstallCatalogUrlRewrite(const std::string& workingCdnBase, std::vector<std::string> cdnBases);
    static std::vector<CandidateUrl> BuildCatalogCandidatesWithBase(const std::string& catalogPath,
                                                                    const std::vector<std::string>& cdnBases);
    static bool IsHttp(std::string_view url);

private:
    Task<bool> Works(CandidateUrl candidate);

    LoggerOf<CdnDnsFallback>& _logger;
};

} // namespace orvanta
