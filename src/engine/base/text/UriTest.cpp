/*
 * Checks how Uri cuts addresses up, which texts it refuses, and that escaping can be undone.
 */
#include "engine/base/text/Uri.h"

#include "engine/base/Error.h"

namespace orvanta {

TEST(Uri, Parts) {
    Uri uri("HTTPS://Me:pw@Example.COM:8443/a/b%20c?x=1&y=%2F#end");
    EXPECT_EQ(uri.Scheme(), "https");
    EXPECT_EQ(uri.Host(), "example.com");
    // Only the host is lowered here: user and password keep their case.
    EXPECT_EQ(uri.Authority(), "Me:pw@example.com:8443");
    EXPECT_EQ(uri.Path(), "/a/b%20c");
    EXPECT_EQ(uri.Query(), "?x=1&y=%2F");
    EXPECT_EQ(uri.Fragment(), "#end");
    EXPECT_EQ(uri.ToText(), "https://Me:pw@example.com:8443/a/b%20c?x=1&y=%2F#end");
    EXPECT_EQ(Uri("game://open?data=1").Query(), "?data=1");
    EXPECT_EQ(Uri("mailto:a@b.c?subject=x").Path(), "a@b.c");
    EXPECT_EQ(Uri("mailto:a@b.c?subject=x").ToText(), "mailto:a@b.c?subject=x");
}

TEST(Uri, WellFormedOnes) {
    for (const char* good : {"http://a", "game://open?x=1", "https://[::1]:80/x", "mailto:a@b.c"}) {
        EXPECT_TRUE(Uri::IsWellFormed(good)) << good;
    }
    // The strict and the lenient way in must refuse the same texts: a blank in a host stays wrong
    // even where one in a path is allowed, and 99999 is above the highest port, 65535.
    for (const char* wrong :
         {"", "a/b", "//host/x", "www.example.com", "http://", "http://a:99999/", "http://a b/", "1x://a"}) {
        EXPECT_FALSE(Uri::IsWellFormed(wrong)) << wrong;
        EXPECT_THROW(Uri{wrong}, FormatError) << wrong;
    }
}

TEST(Uri, EscapesAndBack) {
    std::string text = "a/b c~\u0416+&";
    EXPECT_EQ(Uri::Escape(text), "a%2Fb%20c~%D0%96%2B%26");
    EXPECT_EQ(Uri::Unescape(Uri::Escape(text)), text);
    // "%zz" has no hex digits and "%4" ends too early, so both stay as written.
    EXPECT_EQ(Uri::Unescape("a+b%zz%4"), "a b%zz%4");
    EXPECT_EQ(Uri::Unescape("%FF%d0%96"), "\uFFFD\u0416");
}

} // namespace orvanta
