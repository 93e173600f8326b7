using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Joins the sparse rows and texts of all features into the game's own table files, and checks every column, key and language.</summary>
internal sealed partial class TableStep : IAssetStep
{
    private const string CreateTime = "2026-12-22 00:00:00";

    /// <summary>Rows and texts in a folder of this name come in files of their own. They can be changed from week to week while the design data, which all games have fetched, stays as it is.</summary>
    public const string Weekly = "weekly";

    /// <summary>The text tables, and the data table whose names they hold.</summary>
    private static readonly (string Table, string NamesOf)[] TextTables =
    [
        ("LOCALIZATION_TABLE", ""), ("SKILLTEXT_TABLE", "SKILL_TABLE"), ("CHARATEXT_TABLE", "CHARACTER_TABLE"), ("WEAPONTEXT_TABLE", "WEAPON_TABLE"),
        ("CARDTEXT_TABLE", "CARD_TABLE"), ("SKINTEXT_TABLE", "SKIN_TABLE"), ("ITEMTEXT_TABLE", "ITEM_TABLE"), ("EQUIPTEXT_TABLE", "EQUIP_TABLE"),
        ("DISCTEXT_TABLE", "DISC_TABLE"), ("SCENARIOTEXT_TABLE", "SCENARIO_TABLE"), ("STAGETEXT_TABLE", "STAGE_TABLE"), ("MISSIONTEXT_TABLE", "MISSION_TABLE"),
        ("MAILTEXT_TABLE", ""), ("HOWTOGETTEXT_TABLE", "HOWTOGET_TABLE"), ("RECORDTIP_TABLE", ""), ("RANDOMNAME_TABLE", ""), ("TIP_TABLE", ""),
        ("WANTEDTEXT_TABLE", "WANTED_TABLE"), ("AREATEXT_TABLE", "AREA_TABLE"),
    ];

    /// <summary>The files of a feature's texts, and the column that each fills.</summary>
    private static readonly Dictionary<string, Action<LOCALIZATION_TABLE, string>> Languages = new()
    {
        ["en"] = (r, t) => r.w_ENG = t, ["ja"] = (r, t) => r.w_JP = t, ["zh-Hant"] = (r, t) => r.w_CHT = t, ["zh-Hans"] = (r, t) => r.w_CHS = t,
        ["ko"] = (r, t) => r.w_KR = t, ["th"] = (r, t) => r.w_THA = t, ["fr"] = (r, t) => r.w_FR = t, ["de"] = (r, t) => r.w_DE = t,
        ["ru"] = (r, t) => r.w_RU = t, ["es"] = (r, t) => r.w_ES = t, ["pt"] = (r, t) => r.w_PT = t,
    };

    private readonly SortedDictionary<string, TableRows> _tables = new(StringComparer.Ordinal);
    private IReadOnlyDictionary<(string Table, int Id), FinalRow> _rows = new Dictionary<(string, int), FinalRow>();
    private readonly SortedDictionary<string, string> _constants = new(StringComparer.Ordinal);
    private readonly Dictionary<string, SortedDictionary<string, (LOCALIZATION_TABLE Row, Dictionary<string, string> Languages, string File)>> _texts = [];

    public int Order => 20;

    public void Run(Build build)
    {
        foreach (string table in TableRows.AllTables) _tables[table] = build.Tables[table] = TableRows.Of(table)!;
        foreach ((string table, _) in TextTables) _texts[table] = new(StringComparer.Ordinal);
        ReadRows(build);
        foreach (Source s in build.Of("text")) ReadTexts(s, build);
        foreach ((string key, var text) in _texts["LOCALIZATION_TABLE"]) build.Texts[key] = text.Row;
        foreach ((string table, _) in TextTables.Skip(1))
            foreach ((string key, var text) in _texts[table]) build.OtherTexts.TryAdd(key, (table, Path.GetDirectoryName(text.File)!));
        CheckTexts(build);
        CheckNumbers(build);

        (TemDataWriter data, TemDataWriter texts, TemDataWriter weekly, TemDataWriter weeklyTexts, TemDataWriter local) = (new(), new(), new(), new(), new());
        foreach (TableRows table in _tables.Values)
        {
            table.WriteTo(data, weekly: false);
            table.WriteTo(weekly, weekly: true);
        }
        foreach ((string key, string value) in _constants) data.AddConstant(key, value);
        foreach ((string table, _) in TextTables)
        {
            ILookup<bool, LOCALIZATION_TABLE> rows = _texts[table].Values.ToLookup(text => text.File.StartsWith($"texts/{Weekly}/", StringComparison.Ordinal), text => text.Row);
            texts.AddTable(rows[false], table);
            if (rows[true].Any()) weeklyTexts.AddTable(rows[true], table);
            if (table == "LOCALIZATION_TABLE") local.AddTable(rows[false]);
        }
        build.AddFile("content/Designs/VarnoData.bin", data.Write(CreateTime));
        build.AddFile("content/Designs/VarnoTextData.bin", texts.Write(CreateTime));
        byte[] weeklyWords = weeklyTexts.Write(CreateTime);
        // Games go by the check sum of the rows alone: new words make those new, too.
        weekly.AddConstant("WEEKLY_TEXTS", $"{(int)Crc32.Compute(weeklyWords)}");
        build.AddFile("content/ExVarnoData.bin", weekly.Write(CreateTime));
        build.AddFile("content/ExVarnoTextData.bin", weeklyWords);
        build.AddFile("streaming/Designs/LocalTextData.bin", local.Write(CreateTime));
        build.AddFile("content/Designs/forbiddenInfo.json", build.Sources.FirstOrDefault(s => s.Path == "texts/forbidden.json")?.Bytes ?? "{}"u8.ToArray());
    }

    /// <summary>Every row with that id or that name in a cell, and the standard rows that come with it: final values, and texts in English.</summary>
    public IEnumerable<string> Describe(Build build, string unit)
    {
        IEnumerable<FinalRow> named = _rows.Values.Where(r => $"{r.Id}" == unit || r.Cells.Any(c => c.Value == unit && c.Column.StartsWith("s_", StringComparison.Ordinal)));
        foreach (FinalRow row in named.SelectMany(WithBrought).Distinct())
        {
            yield return $"{row.Table.Name} {row.Id}, {row.Line.Place}";
            foreach ((_, string column, string value) in row.Table.Cells.Where(c => c.Id == row.Id))
            {
                string? text = column.StartsWith("w_", StringComparison.Ordinal) ? _texts.Values.Select(t => t.GetValueOrDefault(value).Row?.w_ENG).FirstOrDefault(t => t is not null) : null;
                yield return text is null ? $"  {column} = {value}" : $"  {column} = {value}  \"{text}\"";
            }
        }
    }

    private IEnumerable<FinalRow> WithBrought(FinalRow row) => row.Brought.SelectMany(b => WithBrought(_rows[b])).Prepend(row);

    private void ReadRows(Build build)
    {
        var book = new RowBook(_tables, build.Fault);
        foreach (Source s in build.Of("kind")) book.AddKinds(Lines(s));
        foreach (TextLine line in build.Of("table").SelectMany(Lines))
            if (line[0] == "CONST")
                foreach (string word in line.Words.Skip(1)) AddConstant(word, line, build);
            else book.Add(line);
        _rows = book.Finish();
        var maps = new StageMaps(build);
        foreach (FinalRow stage in _rows.Values.Where(row => row.Table.Name == nameof(STAGE_TABLE) && row.Written.ContainsKey(nameof(STAGE_TABLE.s_STAGE))))
            if (maps.Of(stage.Value(nameof(STAGE_TABLE.s_STAGE))) is { } map) stage.Complete(nameof(STAGE_TABLE.s_BG), map);
        foreach (FinalRow row in _rows.Values)
            try { row.Table.Add(row); }
            catch (FormatException e) { build.Fault(e.Message); }
    }

    /// <summary>A backslash joins a line to the next. What is told of a row names its first line.</summary>
    private static IEnumerable<TextLine> Lines(Source s) => TextLine.Of(s.Path, Joined().Replace(s.Text.Replace("\r", ""), m =>
        m.Value.Replace("\\\n", " ") + new string('\n', m.Value.Count(c => c == '\n'))));

    [GeneratedRegex(@"(.*\\\n)+.*")]
    private static partial Regex Joined();

    private void AddConstant(string word, TextLine line, Build build)
    {
        string[] sides = word.Split('=');
        if (sides.Length != 2 || !int.TryParse(sides[1], out _)) build.Fault(line.Fault($"{word} is no constant with a whole number").Message);
        else if (!VarnoConst.Names.Contains(sides[0]) && sides[0] != TemDataReader.CONST_CONVERT_VERSION_KEY) build.Fault(line.Fault($"there is no constant {sides[0]}").Message);
        else if (!_constants.TryAdd(sides[0], sides[1])) build.Fault(line.Fault($"{sides[0]} is set twice").Message);
    }

    private void ReadTexts(Source s, Build build)
    {
        if (!Languages.TryGetValue(s.Name, out Action<LOCALIZATION_TABLE, string>? set))
        {
            build.Fault($"{s.Path}: there is no language {s.Name}");
            return;
        }
        string table = "LOCALIZATION_TABLE";
        int number = 0;
        foreach (string raw in s.Text.Split('\n'))
        {
            number++;
            string line = raw.Trim();
            int equals = line.IndexOf('=');
            if (line.Length == 0 || line.StartsWith("# ", StringComparison.Ordinal) || line == "#") continue;
            if (line.StartsWith('[') && line.EndsWith(']'))
            {
                table = line[1..^1];
                if (!_texts.ContainsKey(table)) build.Fault($"{s.Path}:{number}: there is no text table {table}");
            }
            else if (equals <= 0) build.Fault($"{s.Path}:{number}: a text is written KEY = text");
            else if (_texts.TryGetValue(table, out var rows))
            {
                string key = line[..equals].Trim(), text = line[(equals + 1)..].Trim();
                // Quotes around the whole text keep spaces at its ends, for texts that are joined to others.
                if (text is ['"', .., '"']) text = text[1..^1];
                text = text.Replace("\\n", "\n");
                // Names of players are typed and searched for, too: nothing unseen may be in them.
                if (table != "RANDOMNAME_TABLE") text = Typesetting.Set(s.Name, text);
                if (!rows.TryGetValue(key, out var row)) rows[key] = row = (new() { w_KEY = key }, [], s.Path);
                if (!row.Languages.TryAdd(s.Name, text)) build.Fault($"{s.Path}:{number}: {key} has two texts");
                set(row.Row, text);
            }
        }
    }

    /// <summary>A translation has the same places for values as the English text, in any order.</summary>
    private void CheckPlaces(Build build)
    {
        foreach ((string key, var text) in _texts.Values.SelectMany(t => t))
        {
            string wanted = Places(text.Languages.GetValueOrDefault("en", ""));
            foreach ((string language, string own) in text.Languages)
                if (text.Languages.ContainsKey("en") && Places(own) is var places && places != wanted)
                    build.Fault($"{Path.GetDirectoryName(text.File)}/{language}.text: {key} has the places \"{places}\", the English text \"{wanted}\"");
        }
    }

    private static string Places(string text) => string.Join(' ', Place().Matches(text).Select(m => m.Value + "}").Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Place();

    /// <summary>A row, and where it is written. One that came with a kind is told by the row that has brought it.</summary>
    private string Told(string table, int id)
    {
        (string, int) at = (table, id);
        while (_rows[at].Line.Place.Contains(".kind:", StringComparison.Ordinal) && _rows.FirstOrDefault(row => row.Value.Brought.Contains(at)) is { Value: not null } by) at = by.Key;
        return $"{_rows[at].Line.Place}: {table} {id}";
    }

    /// <summary>Every key that a row names must have its text; a draft shows nothing there.</summary>
    private void CheckTexts(Build build)
    {
        CheckPlaces(build);
        foreach ((string namesOf, TableRows named) in _tables)
        {
            // Tables without texts of their own take them from the interface's.
            string table = TextTables.FirstOrDefault(t => t.NamesOf == namesOf).Table ?? "LOCALIZATION_TABLE";
            HashSet<int> floors = namesOf == nameof(STAGE_TABLE) ? StageNames.Floors(named) : [];
            foreach ((int id, string column, string key) in named.Texts)
                if (column == nameof(STAGE_TABLE.w_BOSS_INTRO))
                {
                    if (!floors.Contains(id)) CheckBoss(id, key, build);
                }
                else if (key is not ("null" or "") && !_texts[table].ContainsKey(key))
                    build.Unwritten.Add($"{Told(namesOf, id)}: {column}={key} has no text in {table}");
        }
    }

    /// <summary>A row that another one names must stand in its table, and every constant needs its value.</summary>
    private void CheckNumbers(Build build)
    {
        foreach ((string table, TableRows rows) in _tables)
            foreach (string column in rows.NumberColumns)
                if (References.Find(table, column) is { } target)
                    foreach ((int id, int names) in rows.Named(column))
                        if (!_tables[target].Has(names)) build.Fault($"{Told(table, id)}: {column}={names} is no row of {target}");
        foreach (var skill in _tables["SKILL_TABLE"].Cells.GroupBy(c => c.Id))
            if (skill.Contains((skill.Key, "n_EFFECT", "1")) && !skill.Any(c => c.Column is "f_EFFECT_X" or "f_EFFECT_Y"))
                build.Fault($"{Told("SKILL_TABLE", skill.Key)}: a hit without f_EFFECT_X does no harm");
        CheckChanges(build);
        CheckPrizes(build);
        foreach (string constant in VarnoConst.Names.Where(n => !_constants.ContainsKey(n))) build.Fault($"the constant {constant} has no value");
    }

    /// <summary>What a hero learns changes only his own skills, which share their hundred. Copied rows still name those of somebody else.</summary>
    private void CheckChanges(Build build)
    {
        const int Hundred = 100;
        TableRows skills = _tables[nameof(SKILL_TABLE)];
        HashSet<int> changes = [.. skills.Named(nameof(SKILL_TABLE.n_USE_TYPE)).Where(s => s.Names == SKILL_TABLE.Changes).Select(s => s.Id)];
        foreach ((int id, int changed) in skills.Named(nameof(SKILL_TABLE.n_TRIGGER_X)).Where(s => changes.Contains(s.Id)))
            if (changed / Hundred != id / Hundred || !skills.Has(changed)) build.Fault($"{Told(nameof(SKILL_TABLE), id)}: n_TRIGGER_X={changed} is no skill of this hero");
    }

    /// <summary>A stage names its prizes by their group, but for the daily stones of the Hot Stairs, which are a number.</summary>
    private void CheckPrizes(Build build)
    {
        HashSet<int> groups = [.. _tables[nameof(GACHA_TABLE)].Named(nameof(GACHA_TABLE.n_GROUP)).Select(p => p.Names)];
        TableRows stages = _tables[nameof(STAGE_TABLE)];
        HashSet<int> floors = [.. stages.Named(nameof(STAGE_TABLE.n_TYPE)).Where(s => s.Names == (int)StageType.Tower).Select(s => s.Id)];
        foreach (string column in new[] { nameof(STAGE_TABLE.n_FIRST_REWARD), nameof(STAGE_TABLE.n_GET_REWARD) })
            foreach ((int stage, int group) in stages.Named(column))
                if (!groups.Contains(group) && !(column == nameof(STAGE_TABLE.n_GET_REWARD) && floors.Contains(stage)))
                    build.Fault($"{Told(nameof(STAGE_TABLE), stage)}: {column}={group} is no group of prizes");
    }

    /// <summary>A stage names its bosses by their ids, and each has a name, an introduction and a picture.</summary>
    private void CheckBoss(int stage, string bosses, Build build)
    {
        foreach (string boss in bosses is "null" or "" ? [] : bosses.Split(','))
        {
            foreach (string key in new[] { "BOSS_NAME_" + boss, "BOSS_INTRO_" + boss })
                if (!_texts["LOCALIZATION_TABLE"].ContainsKey(key)) build.Fault($"{Told(nameof(STAGE_TABLE), stage)}: the boss {boss} has no text {key}");
            if (!build.Of("template").Any(s => s.Name == "St_Enemy_" + boss)) build.Fault($"{Told(nameof(STAGE_TABLE), stage)}: the boss {boss} has no template St_Enemy_{boss}");
        }
    }
}
