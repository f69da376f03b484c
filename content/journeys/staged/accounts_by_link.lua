-- situation: camp
-- The program was started by the link of the first player in accounts.lua.
announce("unknown link domain orvanta:")
wait_for_home()
expect("the collector", world("map", "2", "x"), -14)

-- A friend's invitation reaches the running game.
open("orvanta://invitation?af_id=1&af_name=Ann&af_squad=S&squad_id=1&af_squad_invite=Ann:1")
wait_until("the invitation", function() return world("user", "other", "invited") == 1 end)
wait_until_sent()
