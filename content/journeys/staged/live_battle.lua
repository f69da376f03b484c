-- situation: camp
-- The player watches a member of his squad fight, who thanks him for an emoticon.
wait_for_map()
watch_live("Tarek")
wait_for_battle("running")
wait_for_object("UIFormEmoticons/#PopupButton")
tap("UIFormEmoticons/#PopupButton")
rest(0.2)
tap("UIFormEmoticons/#GoodGame")
wait_for_object("UIFormEmoticons/ReceivedHolder/Thanks(Clone)")
pass(0.5)
picture("live_battle")
tap("UIFormPlayingReplay/#ReturnHomeButton")
wait_for_return()
