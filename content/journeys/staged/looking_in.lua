-- situation: departure
-- He comes home, lets everything end that has ended, and leaves again.
-- cannot bear anything: the same must happen in each of his lives
is_interrupted = true
wait_for_base()
settle(90)
wait_until_sent()
tell(text_of("tournamentMedalsCounter") .. " medals")
