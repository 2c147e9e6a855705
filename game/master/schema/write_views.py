#!/usr/bin/env python3
"""Writes what the game needs of the schema beside flatc's output. Usage: write_views.py OUTPUT_FOLDER SCHEMA...

<area>_rows.h         a view of each table (see RowView.h), cheap enough to include from any header
<area>_verifiers.cpp  the verifier of each root, so that no source file includes two areas' flatc headers
table_index.h         the name of every row type and the place of each root's table in PACKED_TABLES
table_index.cpp       PACKED_TABLES
"""
import re
import sys
from dataclasses import dataclass
from pathlib import Path

FOLDER = "game/master/schema"
NOTICE = "// Written by write_views.py. Edit the schema instead.\n"
SCALARS = {"int": "int", "long": "int64_t", "float": "float", "bool": "bool", "Element": "int"}
LISTS = {"[string]": "std::vector<std::string>", "[int]": "std::vector<int>", "[float]": "std::vector<float>"}
NAMED_DEFAULTS = {"Unset": "9999"}


@dataclass
class Table:
    area: str
    name: str
    attributes: str
    body: str

    def attribute(self, name):
        found = re.search(rf'\b{name}: "([^"]*)"', self.attributes)
        return found and found[1]

    def fields(self):
        """(name, type, default, id) of each field."""
        return re.findall(r"(\w+): (\S+)(?: = (\S+))? \(id: (\d+)", self.body)

    def row(self):
        """The name of the rows that a root lists."""
        return re.search(r"\[(\w+)\]", self.body)[1]


def read_tables(schema):
    text = re.sub(r"//.*", "", schema.read_text())
    return [Table(schema.stem, *found) for found in re.findall(r"table (\w+)\s*(\(.*?\))?\s*\{(.*?)\}", text, re.S)]


def accessor(name, kind, default, field):
    if kind in SCALARS:
        fallback = NAMED_DEFAULTS.get(default, default) or "{}"
        result, value = SCALARS[kind], f"readScalar<{SCALARS[kind]}>({field}, {fallback})"
    elif kind == "string":
        result, value = "std::string", f"readText({field})"
    elif kind in LISTS:
        result, value = LISTS[kind], f"readList<{LISTS[kind]}>({field})"
    elif kind.startswith("["):
        result = f"RowList<{kind[1:-1]}>"
        value = f"{result}(readOffset({field}))"
    else:
        result, value = kind, f"{kind}(static_cast<const korvanfbs::{kind}*>(readOffset({field})))"
    return f"    {result} {name}() const {{ return {value}; }}\n"


def view(table, tables, written):
    """The view of a table, after the views that it nests and that aren't written yet."""
    if table.name in written:
        return ""
    written.add(table.name)
    kinds = [kind.strip("[]") for _, kind, _, _ in table.fields()]
    nested = "".join(view(other, tables, written) for other in tables if other.name in kinds)
    return (f"{nested}\nstruct {table.name} : TypedView<{table.name}, korvanfbs::{table.name}> {{\n"
            f"    using TypedView::TypedView;\n{''.join(accessor(*field) for field in table.fields())}}};\n")


def views(tables):
    written = set()
    return (f'#pragma once\n#include "game/master/row/RowView.h"\n\nnamespace korvan::rows {{\n'
            f'{"".join(view(table, tables, written) for table in tables)}\n}}\n')


def verifier(root):
    return f"bool verify{root.name}(flatbuffers::Verifier& verifier)"


def verifiers(area, roots):
    bodies = "".join(f"{verifier(root)} {{ return verifier.VerifyBuffer<{root.name}>(nullptr); }}\n" for root in roots)
    return f'#include "{FOLDER}/{area}_generated.h"\n\nnamespace korvanfbs {{\n{bodies}}}\n'


def index_header(rows, roots):
    names = "".join(f"struct {table.name};\n" for table in rows)
    places = "".join(f"template <> struct TableOf<korvanfbs::{root.row()}> {{ static constexpr int INDEX = {place}; }};\n"
                     for place, root in enumerate(roots))
    return (f"#pragma once\n\nnamespace korvanfbs {{\n{names}}}\n\nnamespace korvan {{\n"
            f"inline constexpr int PACKED_TABLE_COUNT = {len(roots)};\n"
            f"template <class Row> struct TableOf;\n{places}}}\n")


def index_source(roots):
    def entry(root):
        file = root.attribute("file") or root.attribute("type") + ".dat"
        file = "" if "undelivered" in root.attributes else file
        return f'    {{ "{root.attribute("type")}", "{file}", "{root.name}", korvanfbs::verify{root.name} }},\n'

    declarations = "".join(verifier(root) + ";\n" for root in roots)
    return (f'#include "game/master/store/MasterTables.h"\n\nnamespace korvanfbs {{\n{declarations}}}\n\n'
            "const korvan::PackedTableInfo korvan::PACKED_TABLES[PACKED_TABLE_COUNT] = {\n"
            f'{"".join(map(entry, roots))}}};\n')


def main(output, *schemas):
    def write(name, text):
        # An untouched file keeps its time, so a change to one area doesn't rebuild the users of all.
        path = Path(output, name)
        if not path.exists() or path.read_text() != NOTICE + text:
            path.write_text(NOTICE + text)

    tables = [table for schema in sorted(schemas) for table in read_tables(Path(schema))]
    roots = [table for table in tables if table.attribute("type")]
    rows = [table for table in tables if table not in roots]
    for area in {table.area for table in tables}:
        write(f"{area}_rows.h", views([table for table in rows if table.area == area]))
        write(f"{area}_verifiers.cpp", verifiers(area, [root for root in roots if root.area == area]))
    write("table_index.h", index_header(rows, roots))
    write("table_index.cpp", index_source(roots))


if __name__ == "__main__":
    main(*sys.argv[1:])
