# Read by the scripts, before they change their folder. The comment at a script's head is its usage: --help prints it.
# An option that it doesn't name is refused, and a word that its first line has no place for.
usage=$(sed -n '2,/^set /s/^# //p' "$0")
places=($(sed -E '1!d; s/^Usage: [^ ]+//; s/--[a-z]+|[][]//g' <<<"$usage")) # such as "test|release TARGET..."
refuse() { echo "$1 See $0 --help." >&2 && exit 2; }
place=0
for word in "$@"; do
    case $word in
    --help | -h) echo "$usage" && exit ;;
    -*) grep -qwF -e "$word" <<<"$usage" || refuse "There is no option $word." ;;
    *)
        expected=${places[place]:-}
        [[ $expected =~ ^[A-Z]+ || "|$expected|" == *"|$word|"* ]] || refuse "\"$word\" means nothing here."
        [[ $expected == *... ]] || place=$((place + 1))
        ;;
    esac
done
