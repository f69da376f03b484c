#include "assets/resources/CdnDnsFallback.h"

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

namespace {

constexpr int32_t probeSeconds = 5;

std::string Base(const Uri& address) {
    return address.Scheme() + "://" + address.Authority();
}

std::string Trimmed(std::string_view host) { // "" for a blank entry
    host = Strings::Trim(host);
    while (host.ends_with('/')) host.remove_suffix(1);
    return std::string(host);
}

} // namespace

bool CdnDnsFallback::IsHttp(std::string_view url) {
    const std::string start = Strings::Lower(url.substr(0, 8));
    return start.starts_with("http://") || start.starts_with("https://");
}

std::vector<CandidateUrl> CdnDnsFallback::BuildCatalogCandidatesWithBase(const std::string& catalogPath,
                                                                         const std::vector<std::string>& cdnBases) {
    if (Strings::Trim(catalogPath).empty()) return {};
    if (!IsHttp(catalogPath) || !Uri::IsWellFormed(catalogPath)) return {{catalogPath, catalogPath}};
    const Uri address(catalogPath);
    std::string rest = address.Path() + address.Query() + address.Fragment();
    if (!rest.starts_with('/')) rest.insert(0, "/");

    std::vector<CandidateUrl> candidates;
    for (const std::string& entry : cdnBases) {
        const std::string host = Trimmed(entry);
        if (host.empty()) continue;
        const std::string base = address.Scheme() + "://" + host;
        const std::string url = base + rest;
        const bool isKnown = std::any_of(candidates.begin(), candidates.end(), [&url](const CandidateUrl& known) {
            return Strings::EqualsAnyCase(known.Url, url);
        });
        if (!isKnown) candidates.push_back({url, base});
    }
    return candidates;
}

Task<CatalogResolutionResult> CdnDnsFallback::ResolveWorkingCatalogUrl(std::string catalogPath,
                                                                       std::vector<std::string> cdnBases) {
    CatalogResolutionResult result{catalogPath, "", false};
    LastResolvedResult = result;
    if (cdnBases.empty() || Strings::Trim(catalogPath).empty()) co_return result;
    if (!IsHttp(catalogPath)) {
        _logger.Write(LogLevel::Debug, "[CdnDnsFallback] Non-http catalog path, skip fallback: " + catalogPath);
        result.Success = true;
        co_return LastResolvedResult = result;
    }
    const std::string own = Uri::IsWellFormed(catalogPath) ? Base(Uri(catalogPath)) : "";
    for (const CandidateUrl& candidate : BuildCatalogCandidatesWithBase(catalogPath, cdnBases)) {
        if (!co_await Works(candidate)) continue;
        result.FinalCatalogUrl = candidate.Url;
        result.Success = true;
        if (Strings::EqualsAnyCase(own, candidate.CdnBase)) {
            _logger.Write(LogLevel::Information, "[CdnDnsFallback] Original CDN is reachable; no rewrite needed.");
        } else {
            result.WorkingCdnBase = candidate.CdnBase;
        }
        co_return LastResolvedResult = result;
    }
    _logger.Write(LogLevel::Error, "[CdnDnsFallback] All CDN candidates unreachable. Will fallback to original URL.");
    co_return result;
}

Task<bool> CdnDnsFallback::Works(CandidateUrl candidate) {
    _logger.Write(LogLevel::Information, "[CdnDnsFallback] Trying catalog candidate: " + candidate.Url);
    try {
        WebRequest request("GET", candidate.Url);
        request.SetTimeout(probeSeconds);
        co_await request.Send();
        if (request.Result() == WebResult::Success && request.ResponseCode() >= 200 && request.ResponseCode() < 400) {
            _logger.Write(LogLevel::Information, "[CdnDnsFallback] Candidate OK (reachable): " + candidate.Url);
            co_return true;
        }
        _logger.Write(LogLevel::Warning, nullptr, "[CdnDnsFallback] Candidate failed (HTTP {0}): {1}",
                      request.ResponseCode(), candidate.Url);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Warning, nullptr, "[CdnDnsFallback] Exception for candidate {0}: {1}", candidate.Url,
                      ErrorText(std::current_exception()));
    }
    co_return false;
}

void CdnDnsFallback::InstallCatalogUrlRewrite(const std::string& workingCdnBase, std::vector<std::string> cdnBases) {
    if (workingCdnBase.empty()) {
        _logger.Write(LogLevel::Debug, "[CdnDnsFallback] No working host, the rewrite is skipped");
        return;
    }
    if (!Uri::IsWellFormed(workingCdnBase)) {
        _logger.Write(LogLevel::Warning, "[CdnDnsFallback] workingCdnBase is not valid URI: " + workingCdnBase);
        return;
    }
    const Uri working(workingCdnBase);
    const std::string base = Base(working);
    _logger.Write(LogLevel::Information, "[CdnDnsFallback] Addresses of all listed hosts now go to " + base);
    std::vector<std::string> hosts;
    for (const std::string& entry : cdnBases) {
        if (std::string host = Trimmed(entry); !host.empty()) hosts.push_back(std::move(host));
    }
    AssetCatalogue::SetAddressTransform([base, hosts = std::move(hosts)](const AssetLocation& location) {
        const std::string& id = location.InternalId;
        if (!IsHttp(id) || !Uri::IsWellFormed(id)) return id;
        const Uri address(id);
        const bool isListed = std::any_of(hosts.begin(), hosts.end(), [&address](const std::string& host) {
            return Strings::EqualsAnyCase(host, address.Host()) || Strings::EqualsAnyCase(host, address.Authority());
        });
        return isListed ? base + address.Path() + address.Query() + address.Fragment() : id;
    });
}

static const RegisteredService<CdnDnsFallback> service;

} // namespace orvanta
