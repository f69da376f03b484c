#include "engine/base/NotBuilt.h"

namespace orvanta {

// Never defined, on purpose: the link step has to give it a body that tells its name.
struct DeclaredAhead {
    static int32_t Answer(int32_t question);
};

namespace {

TEST(NotBuilt, ThrowsItsNameInATest) {
    try {
        DeclaredAhead::Answer(1);
        FAIL() << "nothing was thrown";
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "not built yet: orvanta::DeclaredAhead::Answer(int)");
    }
}

} // namespace
} // namespace orvanta
