-- situation: camp
-- What the program tells of itself. scripts/stories.py asks the server what has arrived.
wait_for_home()
command("move", 2, { x = -14, y = 12 })
wait_until_sent()
leave()
come_back()
pass(3)
rest(0.3) -- the last batch is on its way
tell("player " .. player())
