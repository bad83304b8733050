# Sums up the logs of several players of fortnight.cpp, one file for each: means by day, tries by chapter, and income.
function number(text, i) { return sprintf(text < 20 ? "%.1f" : "%.0f", text) }
function head(title, i) {
  printf "\n%-38s", title
  for (i = 1; i <= columns; ++i) printf "%7d", shown[i]
  print ""
}
function row(name, sums, counts, i) {
  printf "%-38s", name
  for (i = 1; i <= columns; ++i) printf "%7s", counts[i] ? number(sums[i] / counts[i]) : ""
  print ""
}
function middle(text, most, all, n, i, j, kept) {  # of numbers with blanks between them; most: the largest one instead
  n = split(text, all, " ")
  for (i = 2; i <= n; ++i) {
    for (j = i; j > 1 && all[j - 1] + 0 > all[j] + 0; --j) { kept = all[j]; all[j] = all[j - 1]; all[j - 1] = kept }
  }
  return most ? all[n] : (all[int((n + 1) / 2)] + all[int(n / 2) + 1]) / 2
}
function column(day, i) {  # the first one that shows this day, or a later one
  for (i = 1; i < columns && shown[i] < day; ++i) {}
  return i
}
function pay(by, from, what, i) {
  for (i = 1; i <= columns; ++i) { sum[i] = paid[by, what, i]; count[i] = paid[by, from, i] }
}

BEGIN { columns = split("1 2 3 5 7 9 11 14 17 20 24 28", shown, " ") }
FNR == 1 { day = 1; chapter = 0 }
$2 == "paid" {  # by, minutes, gold, patterns, diamonds, keys
  at = column(day)
  ++paid[$4, "times", at]
  paid[$4, "minutes", at] += $5
  paid[$4, "gold", at] += $6
  paid[$4, "patterns", at] += $7
  paid[$4, "diamonds", at] += $8
  paid[$4, "keys", at] += $9
}
$2 == "fought" && $6 && !beaten[FILENAME, $4]++ { with[$4] = with[$4] " " $5 }  # in chapter, strength, won
$2 == "day" && $3 ~ /^[0-9]+$/ {
  at = column($3)
  ++days[at]
  split($7, battles, "/")
  won[at] += 100 * battles[1]
  fought[at] += battles[2]
  if (shown[at] == $3) {
    ++players[at]
    cleared[at] += $4; idle[at] += $10; patterns[at] += $12; strength[at] += $16; morning[at] += $19
  }
  n = split($6, tries, ",")
  for (i = 1; $6 != "-" && i <= n; ++i) {
    ++chapter
    needed[chapter] = needed[chapter] " " tries[i]
    on[chapter] = on[chapter] " " $3
    if (chapter > last) last = chapter
  }
  if ($3 > latest) latest = $3
  day = $3 + 1
}
END {
  columns = column(latest)
  head("Evening of day")
  row("strength", strength, players)
  row("chapters cleared", cleared, players)
  row("% of battles won, since the last day", won, fought)
  row("% gained by the morning's upgrades", morning, players)
  row("% of the day's gold left over", idle, players)
  row("patterns left over", patterns, players)

  printf "\n%-38s", "Chapter"
  for (i = 1; i <= last; ++i) printf "%7d", i
  printf "\n%-38s", "tries, median"
  for (i = 1; i <= last; ++i) printf "%7s", middle(needed[i])
  printf "\n%-38s", "tries, at most"
  for (i = 1; i <= last; ++i) printf "%7s", middle(needed[i], 1)
  printf "\n%-38s", "cleared on day, median"
  for (i = 1; i <= last; ++i) printf "%7s", middle(on[i])
  printf "\n%-38s", "with strength, median"
  for (i = 1; i <= last; ++i) printf "%7s", number(middle(with[i]))
  print ""

  head("Income, up to day")
  pay("chapter", "minutes", "gold"); row("gold a minute in chapters", sum, count)
  pay("chapter", "minutes", "patterns"); row("patterns a minute in chapters", sum, count)
  for (i = 1; i <= columns; ++i) {
    sum[i] = 100 * (paid["chapter", "gold", i] + paid["run", "gold", i] + paid["trial", "gold", i])
    count[i] = paid["everything", "gold", i]
  }
  row("% of the day's gold from battles", sum, count)
  pay("run", "minutes", "gold"); row("gold a minute in gold runs", sum, count)
  pay("trial", "minutes", "gold"); row("gold a minute in trials", sum, count)
  pay("trial", "minutes", "diamonds"); row("diamonds a minute in trials", sum, count)
  pay("harvest", "times", "gold"); row("gold from a quick harvest", sum, count)
  pay("harvest", "times", "patterns"); row("patterns from a quick harvest", sum, count)
  for (i = 1; i <= columns; ++i) sum[i] = paid["tasks", "diamonds", i]
  row("diamonds from a day's tasks", sum, days)
  for (i = 1; i <= columns; ++i) sum[i] = paid["tasks", "patterns", i]
  row("patterns from a day's tasks", sum, days)
  for (i = 1; i <= columns; ++i) sum[i] = paid["tasks", "keys", i]
  row("keys from a day's tasks", sum, days)
}
