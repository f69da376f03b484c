/*
 * Checks that the address of a tournament request carries only the optional parts that are set,
 * and that the user id is percent-escaped in it.
 */
#include "features/leaderboards/TopHelper.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(TopHelperTest, OnlyWhatIsKnownStandsInTheAddressOfATournament) {
    TopHelper::RequestParams params{.tournamentId = 4};
    EXPECT_EQ(params.GetTournamentTopUrl("http://top"), "http://top/get_tournament_tops?tournament_id=4");
    params.squad_id = 12;
    params.uid = "a b&c";
    params.count = 5;
    EXPECT_EQ(params.GetTournamentTopUrl("http://top"),
              "http://top/get_tournament_tops?tournament_id=4&squad_id=12&uid=a%20b%26c&count=5");
}

} // namespace
} // namespace orvanta
