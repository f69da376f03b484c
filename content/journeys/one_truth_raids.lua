-- situation: outpost
-- He attacks somebody, is attacked while his base changes, and takes revenge. The panel of each battle, its result, the
-- reports and the replays tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
scan("Kestrel")
compare_report("Attacks", compare_battle(-22, nil, true))
wait_for_return()
tap("UIFormScanAndHistory/#Close")

be_attacked()
command("upgrade", object_of(40100), {})
wait_until_sent()
compare_raid()

take_revenge()
compare_report("Attacks", compare_battle(-22, nil, true))
