using Varno.AssetBuilder;

namespace Varno.Content.Tests;

/// <summary>Stages from a few lines of text.</summary>
public class StageTests : EngineFixture
{
    private const string Street = """
        theme plain

        room street
        ........................
        ........................
        ........................
        ............===.........
        ..................h.....
        ................U.......
        ..@..A....L.F...R..*..E.
        ########11######22######
        ########11######22######

        """;
    private const string Lines = """
        h foe lamp_moth again 4
        1 lift up 3 in 2 rest 1
        2 falls after .3
        A hint HINT 4
        F fight
          wave lid_crab R, lid_crab L 2
          wave lamp_moth U 1
        E end
        """;
    private const string Stage = Street + "\n" + Lines;

    private readonly string _sources;

    public StageTests()
    {
        _sources = Path.Combine(Folder, "assets");
        Environment.SetEnvironmentVariable("VARNO_CACHE", Path.Combine(Folder, "cache"));
        foreach (string habit in new[] { "airborne", "careful" }) Write($"templates/prefab/enemy/{habit}.template", "<template/>");
        Write("templates/prefab/enemy/enemy_lamp_moth.template", """<template use="airborne"/>""");
        Write("templates/prefab/enemy/enemy_lid_crab.template", """<template use="careful"/>""");
        Write("tables/foes.table", """
            MOB_TABLE 1011 n_GROUP=1011 s_NAME="Lamp Moth" s_MODEL=enemy_lamp_moth
            MOB_TABLE 1041 n_GROUP=1041 s_NAME="Lid Crab" s_MODEL=enemy_lid_crab
            MOB_TABLE 2011 n_GROUP=2011 s_NAME="Lamp Moth" s_MODEL=enemy_lamp_moth
            SKILL_TABLE 1 s_NAME=crushed
            """);
        Write("texts/stages/en.text", "HINT = Jump");
        string common = string.Concat(Mason.Parts.Union(SkyPainter.Common).Select(p => $"draw {p} 8 8\n  <path d=\"M0 0h8v8\"/>\n"));
        Write("stages/themes/common.theme", common);
        Write("stages/themes/plain.theme", "tint #38699A");
    }

    public override void Dispose()
    {
        Environment.SetEnvironmentVariable("VARNO_CACHE", null);
        base.Dispose();
    }

    private void Write(string path, string text)
    {
        string file = Path.Combine(_sources, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private Build Run()
    {
        var build = new Build(_sources, typeof(TableStep), typeof(StageStep));
        build.Run(useCache: false);
        return build;
    }

    private static IEnumerable<string> Faults(Build build) => build.Faults.Where(f => f.StartsWith("stages/", StringComparison.Ordinal));

    private static List<StageObjData> Objects(Build build, string name) =>
        [.. StageData.LoadByJSONStr(build.Bundles["jsondatas/stagedata/" + name].Single().Text).Datas.SelectMany(g => g.Datas)];

    private static List<(StageObjData Object, T Record)> Records<T>(List<StageObjData> objects) where T : class, IStageRecord =>
        [.. objects.Where(o => StageText.OfProperty(o.property).Type == T.Type).Select(o => (o, StageText.Load<T>(StageText.OfProperty(o.property).Save)))];

    [Fact]
    public void A_stage_becomes_the_two_files_that_the_game_loads()
    {
        Write("stages/stage01_0101.stage", Stage);
        Build build = Run();
        Assert.Empty(Faults(build));

        List<StageObjData> map = Objects(build, "stage01_0101"), events = Objects(build, "stage01_0101_e1");
        Assert.All(map.Concat(events), o => Assert.EndsWith(".prefab", o.path));
        Assert.Equal(2, map.Count(o => o.name.Contains("_ground")));                     // 24 columns in pieces of 16
        // A picture that shakes shows no end of the ground.
        Tile[] ground = [.. build.Bundles["prefab/stage/stage01_0101"].Where(a => a.Name.Contains("_ground", StringComparison.Ordinal)).SelectMany(a => TilesOf(a.Text))];
        Assert.True(ground.Min(t => t.At.X) <= -1 && ground.Max(t => t.At.X + t.Size.X) >= 25);
        Assert.Contains(map, o => StageText.OfProperty(o.property).Type == StageObjType.CAMERA_OBJ && o.position.Z == -15);
        Assert.All(map.Where(o => o.bunldepath.EndsWith("stage01_0101", StringComparison.Ordinal)), o => Assert.Contains(build.Bundles[o.bunldepath], a => a.Name == o.name));

        var moth = StageEnemySL.Load(StageText.OfProperty(events.Single(o => o.name == "stage_foe").property).Save);
        Assert.Equal((1011, true, 4f), (moth.Who.nID, moth.bReBorn, moth.fTimeReBorn));

        // The fight frees the very range that it has locked, and its crabs stay on their floor.
        GroupSpawnSL fight = Records<GroupSpawnSL>(events).Single().Record;
        LockRangeSL screen = Records<LockRangeSL>(events).Single(r => r.Record.nSetID == fight.nUnlockRangeID).Record;
        Assert.Equal(15.04f, screen.fMax - screen.fMin, 2);
        Assert.Equal([(1041, 0f, true), (1041, 2f, false)], fight.SpawnGroups[0].mEnemySpawnDatas.Select(s => (s.nID, s.fTime, s.bBack)));
        Assert.Equal((int)StickWall.StaysUp, fight.SpawnGroups[0].mEnemySpawnDatas[0].nStickWall);
        Assert.Equal(new Vector3(16.5f, 3, 0), fight.SpawnPoints[fight.SpawnGroups[1].mEnemySpawnDatas[0].nPosID]);

        List<(StageObjData Object, MapObjData Record)> things = Records<MapObjData>(events);
        MapObjData lift = things.Single(t => t.Record.mapEvent == (int)MapEventEnum.MOVETO).Record;
        Assert.Equal((new Vector3(0, 3, 0), 2f, 1f, true, true), (lift.MoveToPos, lift.fMoveTime, lift.fDelayTime, lift.bLoop, lift.bRunAtInit));
        Assert.Equal(StageObjType.PREFAB_OBJ, StageText.OfProperty(lift.Datas.Single().property).Type);
        Assert.Contains(things, t => t.Record.mapEvent == (int)MapEventEnum.START_FALL && t.Record.fDelayTime == 0.3f);
        Assert.Contains(things, t => t.Record.mapEvent == (int)MapEventEnum.STAGEEND);
        Assert.Equal("HINT", Records<StageCtrlDataSL>(events).Single().Record.StageCtrlInsTructions.Single().sMsg);
    }

    [Fact]
    public void A_fight_on_a_bridge_begins_for_whoever_passes_below_it()
    {
        Write("stages/stage01_0101.stage", """
            theme plain

            room bridge
            ........................
            ........................
            ........................
            ..@...L......F......RE..
            ########....###....#####
            ########...........#####
            ########==.......==#####
            ########...........#####
            ########################
            ########################
            ########################

            F fight
              wave lid_crab R, lid_crab L 2
            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        (StageObjData gate, GroupSpawnSL fight) = Records<GroupSpawnSL>(Objects(build, "stage01_0101_e1")).Single();
        Assert.Equal(3, gate.position.Y - fight.B2DH / 2, 2);
    }

    [Fact]
    public void A_fight_in_a_shaft_begins_for_whoever_climbs_along_its_wall()
    {
        Write("stages/stage01_0101.stage", """
            theme plain

            room shaft
            ................
            ................
            ................
            .......E........
            ...======.......
            ................
            ...======.......
            ................
            ...======.......
            ................
            ...======.......
            ..L....F.....R..
            ================
            ................
            ...======.......
            ..@.............
            ################
            ################

            F fight
              wave lid_crab R, lid_crab L 2
            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        const float floor = 6;
        (StageObjData gate, GroupSpawnSL fight) = Records<GroupSpawnSL>(Objects(build, "stage01_0101_e1")).Single();
        Assert.Equal((0, 16), (gate.position.X - fight.B2DW / 2, gate.position.X + fight.B2DW / 2));
        Assert.InRange(gate.position.Y - fight.B2DH / 2, floor - 0.5f, floor - 0.01f);
    }

    [Fact]
    public void Whoever_jumps_below_the_ledge_of_an_end_or_stands_above_its_ceiling_has_not_arrived()
    {
        Write("stages/stage01_0101.stage", """
            theme plain

            room steps
            ................
            .........#####..
            ................
            ...........E....
            ..........====..
            ................
            ......====......
            ..@.............
            ################
            ################

            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        (StageObjData gate, MapObjData end) = Records<MapObjData>(Objects(build, "stage01_0101_e1")).Single(t => t.Record.mapEvent == (int)MapEventEnum.STAGEEND);
        Assert.Equal((6, 8), (MathF.Round(gate.position.Y - end.B2DH / 2, 2), MathF.Round(gate.position.Y + end.B2DH / 2, 2)));
    }

    [Fact]
    public void A_variant_states_only_what_differs_and_stands_on_the_same_ground()
    {
        Write("stages/stage01_0101.stage", Stage);
        Write("stages/stage01_0101_e2.stage", "like stage01_0101\n\nroom street\n2 falls after .1\n");
        Build build = Run();
        Assert.Empty(Faults(build));
        Assert.DoesNotContain("jsondatas/stagedata/stage01_0101_e2_e2", build.Bundles.Keys);
        float[] falls = [.. new[] { "stage01_0101_e1", "stage01_0101_e2" }.Select(n => Records<MapObjData>(Objects(build, n)).Single(t => t.Record.mapEvent == (int)MapEventEnum.START_FALL).Record.fDelayTime)];
        Assert.Equal([0.3f, 0.1f], falls);
        Assert.Equal(Objects(build, "stage01_0101_e1").Count, Objects(build, "stage01_0101_e2").Count);

        Write("stages/stage01_0101_e2.stage", "like stage01_0101\n\nroom street\n" + Street.Split("room street\n")[1].Replace("===", "..."));
        Assert.Contains("stages/stage01_0101_e2.stage:7:13: the ground is not that of the stage that this is like", Faults(Run()));
    }

    /// <summary>Hard ones, too: they count as known for all else that is told only once.</summary>
    [Theory]
    [InlineData("e1", 0)]
    [InlineData("e2", 1)]
    public void A_talk_is_passed_over_once_its_stage_is_cleared(string form, int itself)
    {
        Write("tables/talks.table", "SCENARIO_TABLE 5111 n_GROUP=511");
        Write("stages/stage01_0101.stage", Stage.Replace("A hint HINT 4", "A talk 511"));
        Write("stages/stage01_0101_e2.stage", "like stage01_0101\n\nroom street\n2 falls after .1\n");
        Build build = Run();
        Assert.Empty(Faults(build));
        StageCtrlInsTruction asks = Records<StageCtrlDataSL>(Objects(build, $"stage01_0101_{form}")).Single().Record.StageCtrlInsTructions[0];
        Assert.Equal(((int)STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED, (float)itself), (asks.tStageCtrl, asks.nParam2));
    }

    [Fact]
    public void A_place_begins_as_its_area_and_moves_in_its_own_way()
    {
        Write("stages/themes/canal.theme", """
            like plain
            landmark mill
            on mill sails 60 20 turns 12
            front waves every 3.2-3.2 runs -1
            pool 1.5
            draw mill 96 96
              <path d="M0 0h96v96"/>
            draw sails 48 48
              <path d="M0 0h48v48"/>
            draw waves 192 90
              <path d="M0 0h192v90"/>
            """);
        Write("stages/stage01_0101.stage", Stage.Replace("theme plain", "theme canal").Replace("1 lift up 3 in 2 rest 1", "1 belt -2"));
        Build build = Run();
        Assert.Empty(Faults(build));
        string Text(string bundle, string part) => string.Concat(build.Bundles["prefab/stage/" + bundle].Where(a => a.Name.Contains(part, StringComparison.Ordinal)).Select(a => a.Text));
        string sky = Text("stage01_0101", "_sky"), ground = Text("stage01_0101", "_ground"), belt = Text("stage01_0101_e1", "_belt");
        Assert.Contains("turns=\"0 0 -12\"", sky);
        Tile[] waves = [.. sky.Split("<TileRenderer").Skip(1).SelectMany(TilesOf).Where(t => t.Part.Size == new Vector2(192, 90))];
        Assert.InRange(waves.Length, 15, 25);
        Assert.All(waves.Zip(waves.Skip(1)), w => Assert.Equal(w.First.At.X + w.First.Size.X, w.Second.At.X, 0.01f));   // without a seam
        Assert.Contains("runs=\".5\"", ground);                                            // water, below what falls
        Assert.Contains("runs=\"-2\"", belt);
        Assert.All(TilesOf(belt[belt.IndexOf("runs", StringComparison.Ordinal)..]), t => Assert.True(t.Part.Width < 0));   // its arrows point to the left

        Write("stages/themes/canal.theme", "like plane");
        Assert.Contains("stages/themes/canal.theme:1:1: there is no theme plane to begin as", Faults(Run()));
    }

    [Fact]
    public void What_there_is_to_see_in_a_wall_never_reaches_out_of_it()
    {
        string[] rows = [.. Enumerable.Repeat(new string('.', 64), 6), "..@" + new string('.', 59) + "E.", .. Enumerable.Repeat("##########..#######...##########################..##############", 3)];
        Write("stages/themes/cellars.theme", "like plain\nwall cat every 1-2\ndraw cat 150 130\n  <path d=\"M0 0h150v130\"/>\n");
        Write("stages/stage01_0101.stage", $"theme cellars\n\nroom way\n{string.Join('\n', rows)}\n\nE end\n");
        Build build = Run();
        Assert.Empty(Faults(build));
        Tile[] cats = [.. build.Bundles["prefab/stage/stage01_0101"].Where(a => a.Name.Contains("_ground", StringComparison.Ordinal)).SelectMany(a => TilesOf(a.Text)).Where(t => t.Part.Size == new Vector2(150, 130))];
        Assert.InRange(cats.Length, 6, 20);
        Assert.All(cats, c => Assert.All([c.At.X, c.At.X + c.Size.X], x => Assert.Equal('#', rows[^1][(int)x])));
        Assert.All(cats, c => Assert.InRange(c.At.Y + c.Size.Y, 1, 2.5f));
    }

    private static Tile[] TilesOf(string text) => [.. text.Split("tiles=\"")[1].Split('"')[0].Split(';').Select(t => Tile.TryParse(t, null, out Tile tile) ? tile : default)];

    [Fact]
    public void Nobody_is_pressed_into_a_wall_asked_for_too_much_or_named_in_vain()
    {
        Write("stages/stage01_0101.stage", Stage.Replace("F...R", "F.#.R").Replace("lift up 3", "path F").Replace("A hint HINT 4", "A quest beat lid_crab 3 then 1") + "\nc foe lid_crab\n");
        string[] faults = [.. Faults(Run())];
        Assert.Contains("stages/stage01_0101.stage:15:3: 1 ends its way flush with a wall, where somebody may stand", faults);
        Assert.Contains("stages/stage01_0101.stage:17:14: only 2 lid_crab can't be beaten before this quest begins", faults);
        Assert.Contains("stages/stage01_0101.stage:22:1: no picture has c", faults);
    }

    [Theory]
    [InlineData("E end", "", "stages/stage01_0101.stage:10:23: nothing says what E is")]
    [InlineData("lid_crab L", "lid_carb L", "stages/stage01_0101.stage:19:20: area 1 has no foe lid_carb")]
    [InlineData("HINT 4", "HUNT 4", "stages/stage01_0101.stage:17:8: there is no text HUNT")]
    [InlineData("up 3", "along 3", "stages/stage01_0101.stage:15:8: \"along\" is no direction")]
    [InlineData("lift up 3 in 2 rest 1", "crusher up", "stages/stage01_0101.stage:15:3: 1 has no wall to strike")]
    [InlineData("lift up 3 in 2 rest 1", "breaks 2 hits", "stages/stage01_0101.stage:15:3: 1 lies between walls, where no shot meets it")]
    [InlineData("foe lamp_moth", "foe lid_crab", "stages/stage01_0101.stage:8:19: lid_crab has no floor below")]
    [InlineData("..@..", ".....", "stages/stage01_0101.stage:3:1: the stage has no start: draw @")]
    [InlineData("A hint HINT 4", "A script\n  call 1", "stages/stage01_0101.stage:18:8: nothing in street hears a call for 1")]
    [InlineData("A hint HINT 4", "A beats 2 calls R\nR script\n  wait 1", "stages/stage01_0101.stage:17:17: a script answers only once")]
    [InlineData("A hint HINT 4", "A script\n  act 4 Wave", "stages/stage01_0101.stage:18:9: nobody knows how to Wave: PlayCharge1, PlayCharge2, Skill0, Skill1, Dash, UnDash, UnRide, Telopout, DisableWeapon, SetFly, UnSetFly, OnActive, OffActive")]
    [InlineData("A hint HINT 4", "A script\n  CTRL_SYNC_HP nParam1=1", "stages/stage01_0101.stage:18:3: scripts know no \"CTRL_SYNC_HP\"")]
    [InlineData("  wave lamp_moth U 1", "  wave lamp_moth Z 1", "stages/stage01_0101.stage:20:18: Z is not in the picture of street")]
    public void Faults_name_line_and_column(string text, string wrong, string fault)
    {
        Write("stages/stage01_0101.stage", Stage.Replace(text, wrong));
        Assert.Contains(fault, Faults(Run()));
    }

    [Fact]
    public void Whoever_jumps_on_top_of_a_wheel_stays_in_the_picture()
    {
        Write("stages/stage01_0101.stage", Stage.Replace("===", "111").Replace("lift up 3 in 2 rest 1", "wheel 2 in 2"));
        Assert.Contains(Faults(Run()), static f => f.EndsWith("whoever jumps on top of 1 is out of the picture: draw 4 rows above it", StringComparison.Ordinal));
        Write("stages/stage01_0101.stage", Stage.Replace("lift up 3 in 2 rest 1", "wheel 2 in 2"));
        Assert.DoesNotContain(Faults(Run()), static f => f.Contains("out of the picture", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(5, 0)]
    [InlineData(6, 1)]
    public void A_press_hangs_in_the_picture_of_whoever_walks_below(int free, int faults)
    {
        string air = string.Concat(Enumerable.Repeat(new string('.', 24) + "\n", free - 1));
        Write("stages/stage01_0101.stage", $"theme plain\n\nroom street\n........................\n............11..........\n{air}..@.................E...\n########################\n########################\n\n1 crusher down\nE end\n");
        Assert.Equal(faults, Faults(Run()).Count(static f => f.EndsWith("1 hangs above the picture: leave at most 5 rows below it", StringComparison.Ordinal)));
    }

    /// <summary>The picture stops only where a street shuts behind whoever has passed.</summary>
    [Theory]
    [InlineData("", 33.12f)]
    [InlineData(" rising", 33.12f)]
    [InlineData(" onward", 25.6f)]
    public void Whoever_runs_on_into_the_next_room_sees_what_comes(string way, float end)
    {
        string air = string.Join('\n', Enumerable.Repeat(new string('.', 24), 6));
        Write("stages/stage01_0101.stage", $"theme plain\n\nroom street\n{air}\n..@.....................\n{new string('#', 24)}\n{new string('#', 24)}\n\nroom yard{way}\n{air}\n......................E.\n{new string('#', 24)}\n{new string('#', 24)}\n\nE end\n");
        Build build = Run();
        Assert.Empty(Faults(build));
        Assert.Equal(end, Records<LockRangeSL>(Objects(build, "stage01_0101_e1")).Min(r => r.Record.fMax), 2);
    }

    [Theory]
    [InlineData("####", 28.5f)]
    [InlineData("#..#", 20.5f)]
    public void Whoever_is_beaten_at_the_entrance_gets_up_at_its_return_point_unless_a_pit_lies_before_that(string floor, float place)
    {
        Write("stages/stage01_0101.stage", $"""
            theme plain

            room street
            ........................
            ........................
            ........................
            ........................
            ........................
            ........................
            ..@.................*...
            ########################
            ########################

            room yard
            ................
            ................
            ................
            ................
            ................
            ................
            ....*.........E.
            {floor}############
            {floor}############

            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        StageRebounSL corner = Records<StageRebounSL>(Objects(build, "stage01_0101_e1")).Single(r => MathF.Abs(r.Object.position.X - 24.4f) < r.Record.B2DW / 2).Record;
        Assert.Equal(place, corner.ReturnPoints.Single().X);
    }

    /// <summary>While the fight beside it goes on, a hero who has got up there may step back so far. Nobody gets up behind a fight that isn't won.</summary>
    [Theory]
    [InlineData("..@.................*..E", "", 14)]
    [InlineData("..@.............A...*..E", "A clouds\n", 17)]
    [InlineData("..@..............*..*..E", "", 18)]
    [InlineData("..@......F..........*..E", "F fight\n  wave lid_crab F\n", 17)]
    [InlineData("..@........F........*..E", "F fight\n  wave lid_crab F\n", 19)]
    [InlineData("..@...............==*..E", "", 20)]
    public void Whoever_steps_back_from_where_he_has_got_up_is_still_there(string street, string fight, float from)
    {
        string air = string.Join('\n', Enumerable.Repeat(new string('.', 24), 6));
        Write("stages/stage01_0101.stage", $"theme plain\n\nroom street\n{air}\n{street}\n{new string('#', 24)}\n{new string('#', 24)}\n\n{fight}E end\n");
        Build build = Run();
        Assert.Empty(Faults(build));
        (StageObjData area, StageRebounSL point) = Records<StageRebounSL>(Objects(build, "stage01_0101_e1")).Single(r => r.Record.ReturnPoints.Single().X == 20.5f);
        Assert.Equal(from, area.position.X - point.B2DW / 2, 2);
    }

    [Fact]
    public void Whoever_is_beaten_on_the_roofs_above_the_start_gets_up_on_them()
    {
        Write("stages/stage01_0101.stage", """
            theme plain

            room roofs
            ................
            ................
            ................
            ................
            ................
            ................
            ..........*...E.
            ###...##########
            ###===##########

            E end

            room street below
            ................
            ...===..........
            ................
            ...===..........
            ................
            ...===..........
            ..@.............
            ################
            ################
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        List<(StageObjData Object, StageRebounSL Record)> returns = [.. Records<StageRebounSL>(Objects(build, "stage01_0101_e1")).OrderBy(r => r.Record.ReturnPoints.Single().X)];
        Assert.Equal([2.5f, 10.5f], returns.Select(r => r.Record.ReturnPoints.Single().X));
        // Each serves one of the two: whoever lies on the roofs isn't called down to the street.
        Assert.True(returns[0].Object.position.Y + returns[0].Record.B2DH / 2 <= returns[1].Object.position.Y - returns[1].Record.B2DH / 2);
    }

    [Fact]
    public void Whoever_is_beaten_on_the_floor_of_a_point_halfway_up_gets_up_there()
    {
        Write("stages/stage01_0101.stage", """
            theme plain

            room shaft
            ................
            ................
            ................
            ................
            ................
            .......E........
            ...======.......
            ................
            ...======.......
            ....*...........
            ...======.......
            ................
            ...======.......
            ................
            ...======.......
            ..@.............
            ################
            ################

            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        const float floor = 8;
        Assert.Equal(4.5f, Records<StageRebounSL>(Objects(build, "stage01_0101_e1")).Single(r => MathF.Abs(r.Object.position.Y - floor) <= r.Record.B2DH / 2).Record.ReturnPoints.Single().X);
    }

    [Theory]
    [InlineData("........*..F.*E.", 8.5f)]
    [InlineData("........F..*..E.", 2.5f)]
    public void Whoever_is_beaten_where_he_climbs_out_gets_up_there_unless_he_would_skip_a_fight(string floor, float place)
    {
        Write("stages/stage01_0101.stage", $"""
            theme plain

            room street
            ................
            ...===..........
            ................
            ...===..........
            ................
            ...===..........
            ..@.............
            ################
            ################

            room roofs above
            ................
            ................
            ................
            ................
            ................
            ................
            {floor}
            ###...##########
            ###===##########

            F fight
              wave lid_crab F
            E end
            """);
        Build build = Run();
        Assert.Empty(Faults(build));
        StageRebounSL beside = Records<StageRebounSL>(Objects(build, "stage01_0101_e1")).Single(r => Math.Abs(r.Object.position.X - 6.5f) < r.Record.B2DW / 2 && Math.Abs(r.Object.position.Y - 11) < r.Record.B2DH / 2).Record;
        Assert.Equal(place, beside.ReturnPoints.Single().X);
    }

    [Fact]
    public void Nobody_comes_to_a_fight_below_a_press()
    {
        string Press(string row) => $"""
            theme plain

            room street
            ........................
            {row}
            {row}
            ........................
            ........................
            ........................
            ........................
            ..@.........F.R.......E.
            ########################
            ########################

            1 crusher down
            F fight
              wave lid_crab R
            E end
            """;
        Write("stages/stage01_0101.stage", Press("..............11........"));
        Assert.Contains(Faults(Run()), f => f.EndsWith("whoever comes to F is crushed here at once", StringComparison.Ordinal));
        Write("stages/stage01_0101.stage", Press(".................11....."));
        Assert.Empty(Faults(Run()));
    }

    /// <summary>The picture of this fight begins at its eighteenth column.</summary>
    [Theory]
    [InlineData("..............111...", 1)]
    [InlineData("................111.", 0)]
    public void A_press_that_strikes_in_a_fight_hangs_where_one_sees_it(string press, int faults)
    {
        string air = string.Concat(Enumerable.Repeat(new string('.', 48) + "\n", 5));
        Write("stages/stage01_0101.stage", $"""
            theme plain

            room street
            {air}{press}..............##............
            {press}..............##............
            ..@.....................F..R..........E.........
            ################################################
            ################################################

            1 crusher right
            F fight
              wave lid_crab R
            E end
            """);
        Assert.Equal(faults, Faults(Run()).Count(f => f.EndsWith("1 strikes in the fight at F, but rests outside its picture", StringComparison.Ordinal)));
    }

    // As far as heroes jump: 3 columns at a walk and 6 out of a dash; 2 up, and no higher where the wall is smooth.
    [Theory]
    [InlineData(3, 0, null)]
    [InlineData(5, 0, "the main way asks for a dash here")]
    [InlineData(7, 0, "the end is out of reach")]
    [InlineData(0, 2, null)]
    [InlineData(1, 2, null)]
    [InlineData(2, 2, "the main way asks for a jump from the very edge here")]
    [InlineData(0, 3, "the end is out of reach")]
    public void The_way_must_be_one_that_heroes_can_go(int gap, int step, string? fault)
    {
        var rows = new List<string>();
        for (int y = 9; y >= 0; y--)
        {
            char far = y < 2 + step ? '%' : y == 2 + step ? 'E' : '.', near = y < 2 ? '%' : '.';
            rows.Add((y == 2 ? "..@....." : new string(near, 8)) + new string('.', gap) + (far == 'E' ? ".........E.." : new string(far, 12)));
        }
        Write("stages/stage01_0101.stage", $"theme plain\n\nroom way\n{string.Join('\n', rows)}\n\nE end\n");
        IEnumerable<string> faults = Faults(Run());
        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(faults, f => f.Contains(fault));
    }

    /// <summary>Two floors fall, and somebody stands between them. A step leads him up to the way above, which whoever comes later takes from the start.</summary>
    [Theory]
    [InlineData("....", 1)]
    [InlineData("====", 0)]
    public void Whoever_stands_between_fallen_floors_gets_on(string step, int traps)
    {
        Write("stages/stage01_0101.stage", $"""
            theme plain

            room way
            ........................................
            ........................................
            ..........=======...=======.............
            ........................................
            .....=====.......{step}...................
            ..@..................................E..
            ##########11111########22222############
            ##########.....########.....############
            ##########.....########.....############

            1 falls after .4
            2 falls after .4
            E end
            """);
        Assert.Equal(traps, Faults(Run()).Count(f => f.EndsWith("once the floors have fallen there is no way on from here without a dash", StringComparison.Ordinal)));
    }
}
