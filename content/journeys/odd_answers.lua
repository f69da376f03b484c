-- situation: outpost
-- Two odd answers that used to lead nowhere: gifts that nobody has sent, and a visit without a base to show.
announce("") -- The game logs what it leaves out, and what the server refuses.
wait_for_map()
tell_and_wait("/practice/odd_news", "news/OnOnlineUpdated/3 OutOfRange")
rest(1) -- The game collects them, is refused, and begins anew. It must not do so again and again.
wait_for_map()
local begun = session()
rest(3)
expect("the session", session(), begun)

be_attacked()
restart()
wait_for_object("UIFormLastAttacks")
pass(3)
tap("UIFormLastAttacks/#Ok")
tap("BattleLog")
wait_for_object("UIFormScanAndHistory/#MenuButton")
pass(3)
tell_and_wait("/practice/odd", "visit/visit_world None")
tap("UIFormScanAndHistory/#MenuButton")
pass(0.5)
tap("UIFormScanAndHistory/#Menu/Entry")
wait_for_object("UIFormPopup")
expect("the title", text_of("UIFormPopup/#Title"), "Network Error")
tell_and_wait("/practice/odd", "")
tap("UIFormPopup/#Bottom")
wait_until("a new session", function() return session() ~= begun and session() ~= "" end)
wait_for_map()
