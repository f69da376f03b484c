-- situation: settled
-- A short link invites into a squad. A forged one is refused.
wait_for_base()
share_invitation("Halcyon", "somebody else", 2)
wait_until("a short link", function() return shared_link():find("/go/", 1, true) ~= nil end, 10)
open(shared_link())
wait_frames(200)
wait_until_sent()
expect("the squad of a forged invitation", squad_name(), "")

local forged = shared_link()
share_invitation("Halcyon", "computer-Halcyon", 2)
wait_until("another short link", function() return shared_link() ~= forged end, 10)
open(shared_link())
wait_until("the squad", function() return squad_name() ~= "" end, 60)
expect("the squad", squad_name(), "Iron Quorum")
wait_until_sent()
