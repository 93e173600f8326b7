using Varno.AssetBuilder;

namespace Varno.Content.Tests;

/// <summary>Table rows that state only what is special.</summary>
public sealed class RowBookTests
{
    private const string Kinds = """
        every WEAPON_TABLE s_ICON=weapon_{s_MODEL} f_PARAM={0.8+0.1*n_RARITY} n_UNLOCK_ID={420000+n_ID}
        ITEM_TABLE {420000+n_ID} n_RARE={n_RARITY} s_ICON=part_{n_ID:000}
        kind shot SKILL_TABLE n_TYPE=1 n_MAGAZINE=8
        kind charged SKILL_TABLE : shot look=spark full={4*f_EFFECT_X} s_HIT_FX=fx_{look}_0
        SKILL_TABLE {n_ID+1} : {n_ID} f_EFFECT_X={full} s_HIT_FX=fx_{look}_1 w_NAME=
        """;

    private readonly List<string> _faults = [];

    private IReadOnlyDictionary<(string, int), FinalRow> Finish(string kinds, string rows)
    {
        var book = new RowBook(TableRows.AllTables.ToDictionary(t => t, t => TableRows.Of(t)!), _faults.Add);
        book.AddKinds(TextLine.Of("some.kind", kinds));
        foreach (TextLine line in TextLine.Of("some.table", rows)) book.Add(line);
        return book.Finish();
    }

    [Fact]
    public void A_row_takes_over_what_it_doesnt_state()
    {
        var rows = Finish(Kinds, """
            SKILL_TABLE 9 : 5 n_MAGAZINE= look=flame
            SKILL_TABLE 5 : charged f_EFFECT_X=130 w_NAME=PULSE n_MAGAZINE=12
            WEAPON_TABLE 2 : 1 s_MODEL=lens n_RARITY=3
            WEAPON_TABLE 1 s_MODEL=spark n_RARITY=2 n_SPEED=60
            """);
        Assert.Empty(_faults);
        Assert.Equal("weapon_lens 1.1 420002 60", Cells("WEAPON_TABLE", 2, "s_ICON", "f_PARAM", "n_UNLOCK_ID", "n_SPEED"));
        Assert.Equal("2 part_001", Cells("ITEM_TABLE", 420001, "n_RARE", "s_ICON"));
        Assert.Equal("PULSE 1 12 130 fx_spark_0", Cells("SKILL_TABLE", 5, "w_NAME", "n_TYPE", "n_MAGAZINE", "f_EFFECT_X", "s_HIT_FX"));
        Assert.Equal(" 1 12 520 fx_spark_1", Cells("SKILL_TABLE", 6, "w_NAME", "n_TYPE", "n_MAGAZINE", "f_EFFECT_X", "s_HIT_FX"));
        Assert.Equal("PULSE 1 0 130 fx_flame_0", Cells("SKILL_TABLE", 9, "w_NAME", "n_TYPE", "n_MAGAZINE", "f_EFFECT_X", "s_HIT_FX"));
        // Only the kind brings rows, not the row that has it.
        Assert.DoesNotContain(("SKILL_TABLE", 10), rows.Keys);

        string Cells(string table, int id, params string[] columns) => string.Join(' ', columns.Select(c => rows[(table, id)].Value(c)));
    }

    [Fact]
    public void Braces_ask_the_row_that_a_column_names()
    {
        var rows = Finish("kind quicker SKILL_TABLE n_RELOAD={0.8*n_TRIGGER_X.n_RELOAD:0}", """
            SKILL_TABLE 3 : quicker n_TRIGGER_X=2
            SKILL_TABLE 2 : 1
            SKILL_TABLE 1 n_RELOAD=6500
            SKILL_TABLE 4 : quicker n_TRIGGER_X=9
            SKILL_TABLE 5 : quicker n_TRIGGER_X=5
            """);
        Assert.Equal("5200", rows[("SKILL_TABLE", 3)].Value("n_RELOAD"));
        Assert.Contains("n_TRIGGER_X=9 is no row", Assert.Throws<FormatException>(() => rows[("SKILL_TABLE", 4)].Value("n_RELOAD")).Message);
        Assert.Throws<FormatException>(() => rows[("SKILL_TABLE", 5)].Value("n_RELOAD"));
    }

    [Theory]
    [InlineData("ITEM_TABLE 420001 n_MAX=5", "0 5")]
    [InlineData("ITEM_TABLE 420001 : standard n_MAX=5", "2 5")]
    public void A_written_row_replaces_or_changes_the_standard_one(string row, string expected)
    {
        FinalRow item = Finish(Kinds, "WEAPON_TABLE 1 s_MODEL=spark n_RARITY=2\n" + row)[("ITEM_TABLE", 420001)];
        Assert.Equal(expected, $"{item.Value("n_RARE")} {item.Value("n_MAX")}");
        Assert.Empty(_faults);
    }

    [Theory]
    [InlineData("SKILL_TABLE 1 : 2\nSKILL_TABLE 2 : 1\nSKILL_TABLE 3", "some.table:1: SKILL_TABLE 1 inherits 2, which there isn't", "some.table:2: SKILL_TABLE 2 inherits 1, which there isn't")]
    [InlineData("ITEM_TABLE 1 : shot", "some.table:1: shot is a kind of SKILL_TABLE")]
    [InlineData("ITEM_TABLE 1 : lost\nITEM_TABLE 2 : 3\nITEM_TABLE 3", "some.table:1: there is no kind lost")]
    [InlineData("SKILL_TABLE 1 : chargd", "some.table:1: there is no kind chargd; perhaps charged")]
    [InlineData("ITEM_TABLE 1 n_Maxx=1", "some.table:1: ITEM_TABLE has no column n_Maxx; perhaps n_MAX")]
    [InlineData("WEAPON_TABLE 1 n_RARITY=2\nITEM_TABLE 420001 : standard", "some.table:1: s_MODEL= is missing, and another column is made from it")]
    [InlineData("ITEM_TABLE 1 s_ICON={s_ICON}", "some.table:1: s_ICON asks for itself")]
    [InlineData("ITEM_TABLE 1 n_MAX=1 n_MAX=2", "some.table:1: n_MAX is set twice")]
    [InlineData("WEAPON_TABLE 1 s_MODEL=a n_UNLOCK_ID=9\nWEAPON_TABLE 1 s_MODEL=b", "some.table:2: WEAPON_TABLE has two rows 1; the other one is some.table:1")]
    public void Faults_name_the_line(string rows, params string[] faults)
    {
        foreach (FinalRow row in Finish(Kinds, rows).Values)
            try { _ = row.Cells.Count(); }
            catch (FormatException e) { _faults.Add(e.Message); }
        Assert.Equal(faults, _faults);
    }
}
