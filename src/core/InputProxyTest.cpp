/*
 * Checks how typed text is cleaned and how format tags are spotted.
 */
#include "core/InputProxy.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(InputProxyTest, TypedTextIsOneLineOfPlainCharacters) {
    EXPECT_EQ(InputProxy::RemoveNewLine("a\r\nb\nc\rd\te"), "a b c de");
    // The e leaves together with its combining accent, while the accented letter that is one
    // character stays.
    EXPECT_EQ(InputProxy::FilterFromStringUtf32CharsAndControlChars("a\u00e9\x01 b\U0001F600e\u0301c\x7f"),
              "a\u00e9 bc");
    EXPECT_TRUE(InputProxy::ContainsTextFormatHtmlTags("x <b>bold"));
    EXPECT_TRUE(InputProxy::ContainsTextFormatHtmlTags("x> y </b"));
    EXPECT_FALSE(InputProxy::ContainsTextFormatHtmlTags("1 < 2 > 0"));
}

} // namespace
} // namespace orvanta
