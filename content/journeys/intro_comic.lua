-- situation: arrival
-- with the intro comic, after which all other journeys begin
-- The first start tells in pictures how the player came here, while the game loads.
for page = 1, 6 do
    wait_for_object("UIFormComics/#Continue")
    wait_frames(30)
    picture("comic_" .. page)
    tap("UIFormComics/#Continue")
    wait_frames(2)
end
wait_until("the end of the comic", function() return not sees("UIFormComics") end, 30)
wait_for_map()
