/*
 * Counts the distinct addresses prewarmed so far and shows them in the loading text, as in
 * "(3/40)".
 */
#include "assets/prewarm/PrewarmProgress.h"

#include "assets/resources/LoadingProgressState.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"

namespace orvanta {

PrewarmProgress::PrewarmProgress(const std::vector<std::string>& addresses, LoadingProgressState& preloader)
    : _preloader(preloader) {
    // A repeated address is ignored, so a, b, a makes a total of 2.
    for (const std::string& address : addresses) _assets.emplace(address, false);
    _total = static_cast<int32_t>(_assets.size());
    _message = Strings::Replace(L10N::GetLocalizedL10NInfo("assets"), "...", "") + " ({0}/{1})";
}

void PrewarmProgress::ProgressIncrement(std::string_view key) {
    const auto found = _assets.find(std::string(key));
    // Unknown and already counted addresses are passed over, which keeps the count from exceeding
    // the total.
    if (found == _assets.end() || found->second) return;
    found->second = true;
    ++_prewarm;
    _preloader.SetLoadingText(FormatOrAsIs(_message, _prewarm, _total));
}

} // namespace orvanta
