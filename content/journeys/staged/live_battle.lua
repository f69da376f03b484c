-- situation: camp
-- The player watches a member of his squad fight, who thanks him for an emoticon.
wait_for_map()
set_speed(1) -- He fights by our clock, and who is ahead of him only waits.
watch_live("Tarek")
wait_for_battle("running")
send_emoticon("GoodGame")
wait_for_object("UIFormEmoticons/ReceivedHolder/Thanks(Clone)")
pass(0.5)
picture("live_battle")
tap("UIFormPlayingReplay/#ReturnHomeButton")
wait_for_return()
