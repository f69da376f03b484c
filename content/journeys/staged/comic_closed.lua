-- situation: arrival
-- with the intro comic, after which all other journeys begin
-- The player closes the game between its pictures, when the base has loaded behind them.
wait_for_home()
wait_for_object("UIFormComics/#Continue")
rest(3)
