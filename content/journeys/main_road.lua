-- situation: outpost
-- What every player does in his first half hour.
-- cannot bear attacks: it counts the fame that they take
walk_main_road()
