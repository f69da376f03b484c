-- situation: arrival
-- A new commander is flown to his base.
wait_until("a scene", scene_plays, 60)
rest(3)
picture("flight")
wait_until("the end of the flight", function() return not scene_plays() end, 60)
wait_for_map()
picture("arrival")
