/*
 * Checks how one catalogue path is spread over several hosts and how a working host is picked. The
 * first test compares the candidate addresses as plain text and needs no server. The second starts
 * two local servers, one that answers 200 and one that answers 500, and resolves paths against
 * them through the same fallback object.
 */
#include "assets/resources/CdnDnsFallback.h"

#include "engine/base/Log.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {
namespace {

std::string Urls(const std::string& path, const std::vector<std::string>& hosts) {
    std::string urls;
    for (const CandidateUrl& candidate : CdnDnsFallback::BuildCatalogCandidatesWithBase(path, hosts)) {
        urls += candidate.Url + " ";
    }
    return urls;
}

TEST(CdnDnsFallbackTest, EachHostIsOneCandidate) {
    // The host and port of the path give way to the listed hosts, while path and query stay. "
    // b.x/ " loses its spaces and slash, "" is dropped and "B.X" counts as b.x again, so four
    // entries give two candidates.
    EXPECT_EQ(Urls("http://a.x:81/c/v.json?q=1", {"a.x", " b.x/ ", "", "B.X"}),
              "http://a.x/c/v.json?q=1 http://b.x/c/v.json?q=1 ");
    // The scheme comes from the path given, and an address without a path gets "/".
    EXPECT_EQ(Urls("https://a.x", {"b.x"}), "https://b.x/ ");
    // What is not http is its own single candidate, and a blank path gives none.
    EXPECT_EQ(Urls("/local/v.json", {"b.x"}), "/local/v.json ");
    EXPECT_EQ(Urls(" ", {"b.x"}), "");
}

TEST(CdnDnsFallbackTest, TheFirstHostThatAnswersServesAll) {
    LiveFrames frames;
    LoggerFactory loggers;
    LoggerOf<CdnDnsFallback> logger(loggers);
    CdnDnsFallback fallback(logger);
    // Port 0 lets the system choose a free port, which Port() tells below.
    WebServer good("127.0.0.1:0"), bad("127.0.0.1:0");
    good.On("/", [](WebQuestion) -> Task<WebAnswer> { co_return WebAnswer{200, {}, {}}; });
    bad.On("/", [](WebQuestion) -> Task<WebAnswer> { co_return WebAnswer{500, {}, {}}; });
    const std::string goodHost = "127.0.0.1:" + std::to_string(good.Port());
    const std::string badHost = "127.0.0.1:" + std::to_string(bad.Port());
    const auto resolve = [&](const std::string& path, std::vector<std::string> hosts) {
        return frames.Await(fallback.ResolveWorkingCatalogUrl(path, std::move(hosts)));
    };

    CatalogResolutionResult found = resolve("http://" + badHost + "/v.json", {badHost, goodHost});
    EXPECT_TRUE(found.Success);
    EXPECT_EQ(found.FinalCatalogUrl, "http://" + goodHost + "/v.json");
    EXPECT_EQ(found.WorkingCdnBase, "http://" + goodHost);
    EXPECT_EQ(fallback.LastResolvedResult.FinalCatalogUrl, found.FinalCatalogUrl);

    found = resolve("http://" + goodHost + "/v.json", {goodHost});
    EXPECT_TRUE(found.Success);
    // The address works as it was given, so nothing is to be rewritten.
    EXPECT_EQ(found.WorkingCdnBase, "");

    found = resolve("http://" + badHost + "/v.json", {badHost});
    EXPECT_FALSE(found.Success);
    // A failure hands back the address that was asked for.
    EXPECT_EQ(found.FinalCatalogUrl, "http://" + badHost + "/v.json");

    EXPECT_TRUE(resolve("/local/v.json", {goodHost}).Success);
    EXPECT_FALSE(resolve("http://a.x/v.json", {}).Success);
}

} // namespace
} // namespace orvanta
