/*
 * Splits an absolute address into its parts, joins them again, and escapes or unescapes pieces of
 * text. The constructor and IsWellFormed both go through Read, which cuts addresses without "//"
 * by hand and leaves the others to libcurl. ToText relies on how Read stores the parts: query and
 * fragment keep their marks, and an address cut by hand has no authority.
 */
#include "engine/base/text/Uri.h"

#include "engine/base/Error.h"
#include "engine/base/text/Strings.h"

#include <curl/curl.h>

namespace orvanta {

namespace {

constexpr std::string_view hexDigits = "0123456789ABCDEF";

bool IsLetterOrDigit(char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}
bool IsPlain(char c) {
    return IsLetterOrDigit(c) || c == '-' || c == '.' || c == '_' || c == '~';
}

int HexDigit(char c) {
    // 'a' is 97 and 'A' is 65, so taking off 32 lets one table serve both cases.
    size_t digit = hexDigits.find(c >= 'a' && c <= 'f' ? static_cast<char>(c - 32) : c);
    return digit == std::string_view::npos ? -1 : static_cast<int>(digit);
}

// "mailto:someone", "tel:112": a scheme, and then no "//".
bool IsOpaque(std::string_view text) {
    size_t colon = text.find(':');
    // A scheme of one letter, as in "c:x", and a scheme with nothing behind it are left to
    // libcurl.
    if (colon == std::string_view::npos || colon < 2 || colon + 1 == text.size() || text.substr(colon + 1, 2) == "//") {
        return false;
    }
    auto fits = [](char c) { return IsLetterOrDigit(c) || c == '+' || c == '-' || c == '.'; };
    return std::isalpha(static_cast<uint8_t>(text[0])) && std::ranges::all_of(text.substr(0, colon), fits) &&
           std::ranges::none_of(text, [](char c) { return static_cast<uint8_t>(c) <= ' '; });
}

} // namespace

Uri::Uri(std::string_view text) {
    // With these flags libcurl escapes a blank in a path, where IsWellFormed passes 0 and refuses
    // it. Opaque addresses never reach the flags.
    if (!Read(text, CURLU_URLENCODE | CURLU_ALLOW_SPACE)) throw FormatError("This is no absolute address");
}

bool Uri::IsWellFormed(std::string_view text) {
    return Uri().Read(text, 0);
}

bool Uri::Read(std::string_view text, uint32_t leniency) {
    if (IsOpaque(text)) {
        size_t colon = text.find(':'), fragment = std::min(text.find('#'), text.size());
        size_t query = std::min(text.find('?'), fragment);
        _scheme = Strings::Lower(text.substr(0, colon));
        _path = text.substr(colon + 1, query - colon - 1);
        _query = text.substr(query, fragment - query);
        _fragment = text.substr(fragment);
        return true;
    }
    std::unique_ptr<CURLU, void (*)(CURLU*)> address(curl_url(), curl_url_cleanup);
    uint32_t flags = leniency | CURLU_NON_SUPPORT_SCHEME;
    // libcurl takes a C string and would stop at a zero byte, judging only the front of the text.
    if (text.empty() || !std::isalpha(static_cast<uint8_t>(text[0])) || text.find('\0') != text.npos) return false;
    if (curl_url_set(address.get(), CURLUPART_URL, std::string(text).c_str(), flags) != CURLUE_OK) return false;

    // An absent part comes back as an error code and becomes empty text. A found one is libcurl's
    // memory, so it is copied and returned through curl_free.
    auto part = [&](CURLUPart which) {
        char* found = nullptr;
        if (curl_url_get(address.get(), which, &found, 0) != CURLUE_OK) return std::string();
        std::string copy(found);
        curl_free(found);
        return copy;
    };
    auto with = [](std::string_view before, std::string text) {
        return text.empty() ? text : std::string(before) + text;
    };
    auto before = [](std::string text, std::string_view after) {
        return text.empty() ? text : text + std::string(after);
    };
    _scheme = Strings::Lower(part(CURLUPART_SCHEME));
    _host = Strings::Lower(part(CURLUPART_HOST));
    _authority = before(part(CURLUPART_USER) + with(":", part(CURLUPART_PASSWORD)), "@") + _host +
                 with(":", part(CURLUPART_PORT));
    _path = part(CURLUPART_PATH);
    _query = with("?", part(CURLUPART_QUERY));
    _fragment = with("#", part(CURLUPART_FRAGMENT));
    return true;
}

std::string Uri::ToText() const {
    bool isOpaque = _authority.empty() && !_path.starts_with('/');
    return _scheme + (isOpaque ? ":" : "://") + _authority + _path + _query + _fragment;
}

std::string Uri::Escape(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        if (IsPlain(c)) {
            escaped += c;
            continue;
        }
        escaped += '%';
        escaped += hexDigits[static_cast<uint8_t>(c) >> 4];
        escaped += hexDigits[static_cast<uint8_t>(c) & 15];
    }
    return escaped;
}

std::string Uri::Unescape(std::string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        // A "%" without two hex digits behind it is copied as it stands. "%41" gives 4 * 16 + 1 =
        // 65, an "A".
        int high = text[i] == '%' && i + 2 < text.size() ? HexDigit(text[i + 1]) : -1;
        int low = high < 0 ? -1 : HexDigit(text[i + 2]);
        if (low >= 0) {
            bytes += static_cast<char>(high * 16 + low);
            i += 2;
        } else {
            bytes += text[i] == '+' ? ' ' : text[i];
        }
    }
    // Repair waits until all bytes are there, because one letter can be spread over several
    // escapes, as in "%D0%96".
    return Strings::Repaired(bytes);
}

} // namespace orvanta
