-- situation: arrival
-- with the intro comic, after which all other journeys begin
-- He sees them at the next start, and goes on to his base.
for _ = 1, 6 do
    wait_for_object("UIFormComics/#Continue")
    wait_frames(30)
    tap("UIFormComics/#Continue")
    wait_frames(2)
end
wait_for_map()
