#!/usr/bin/env bash
# Fails when a file includes one that it may not know (see docs/architecture.md).
set -u
cd "$(dirname "$0")/../src" || exit 1

# From the bottom up. Folders joined by "+" are one library and may use one another.
layers="engine core+config+formats+userdata+net
    services economy world story wardrobe plant task furnish match mainview tutorial main"

grep -rnE '^\s*#\s*include\s*"' --include='*.h' --include='*.cpp' . | awk -F'"' -v layers="$layers" '
    BEGIN {
        for (level = split(layers, names, /[ \n]+/); level > 0; level--)
            for (i = split(names[level], folders, "+"); i > 0; i--) rank[folders[i]] = level
    }
    function refuse(why) {
        print "src/" substr($0, 3) ": " why
        failed = 1
    }
    {
        split($1, file, "/")
        depth = split($2, header, "/")
        from = rank[file[2]]
        to = rank[header[1]]
        if (!from) refuse("this folder has no layer in tools/check-layers.sh")
        else if (!to || $2 ~ /\.\.\//) refuse("write the path from src/")
        else if (to > from) refuse("a higher layer: reach it through an event or an interface in core/types/")
        else if (to < from && to >= rank["services"] && depth > 2) refuse("the sub-folders of a feature are private")
    }
    END { exit failed }'
