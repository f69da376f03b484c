-- situation: camp
-- The server can't be reached. After five attempts the game offers a restart, which brings the waiting command along.
wait_for_home()
faults('{"Unheard": 1000}')
command("move", 2, { x = -14, y = 12 })
wait_until("the offer to restart", function() return failed_sends() >= 5 end)
faults('{"Unheard": 0}')
restart()
wait_until_sent()
expect("the collector's place", world("map", "2", "x"), -14)
