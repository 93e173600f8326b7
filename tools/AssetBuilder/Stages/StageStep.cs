using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Turns the stages' texts into the files that the game loads, and checks that they can be played.</summary>
internal sealed class StageStep : IAssetStep
{
    private const string Data = "jsondatas/stagedata/";

    private readonly SortedDictionary<string, string[]> _notes = new(StringComparer.Ordinal);
    private readonly Dictionary<string, (StageTheme Theme, PartSheet Ground, PartSheet Sky)> _themes = new(StringComparer.Ordinal);

    /// <summary>After the tables, whose foes and dialogs stages name, and before anybody reads templates.</summary>
    public int Order => 40;

    public void Run(Build build)
    {
        Source[] sources = [.. build.Of("stage")];
        ReadThemes(build);
        var names = new StageNames(build);
        List<StagePlan> plans = [.. sources.Select(s => StagePlan.Read(s, name => Array.Find(sources, o => o.Name == name), build.Fault)).OfType<StagePlan>()];
        foreach (StagePlan plan in plans)
            try { Write(build, plan, names); }
            catch (StageFault f) { build.Fault(f.Message); }
        foreach (StageFault f in StageChecks.Unused(plans)) build.Fault(f.Message);
        foreach ((StagePlan plan, StageReport report) in StageReport.Of(plans, sources))
        {
            foreach (string fault in report.Faults) build.Fault(fault);
            (string facts, int seconds) = StageFacts.Of(plan);
            build.AddFile($"ways/{plan.FullName}.ways", Encoding.UTF8.GetBytes($"{seconds}\n{report.Ways}"));
            _notes[plan.FullName] = [facts, .. report.Notes];
        }
        if (build.Tables.TryGetValue(nameof(STAGE_TABLE), out TableRows? stages))
            foreach ((int id, _, string name) in stages.Cells.Where(c => c.Column == nameof(STAGE_TABLE.s_STAGE)))
                if (!plans.Exists(p => p.FullName == name)) build.Fault($"STAGE_TABLE {id}: there is no stage {name}");
    }

    public IEnumerable<string> Describe(Build build, string unit) => _notes.TryGetValue(unit, out string[]? notes) ? notes.Prepend("stage " + unit) : [];

    private void ReadThemes(Build build)
    {
        Dictionary<string, StageTheme> read = new(StringComparer.Ordinal);
        foreach (Source s in build.Of("theme").OrderBy(s => StageTheme.LikeOf(s) switch { "" => 0, StageTheme.Common => 1, _ => 2 }))
            try
            {
                string like = StageTheme.LikeOf(s);
                if (like.Length > 0 && !read.ContainsKey(like)) throw new StageFault(s.Path, 1, 1, $"there is no theme {like} to begin as");
                StageTheme theme = read[s.Name] = new(s, read.GetValueOrDefault(like));
                if (s.Name == StageTheme.Common) continue;
                var ground = new PartSheet("ground_" + s.Name, theme, Mason.Parts.Concat(Mason.Choice.Where(theme.Drawings.ContainsKey)).Concat(GroundPainter.Rows.SelectMany(r => theme.Rows.GetValueOrDefault(r)?.Drawings ?? [])));
                var sky = new PartSheet("sky_" + s.Name, theme, SkyPainter.Parts(theme));
                foreach (PartSheet sheet in new[] { ground, sky }) build.Add("texture/2d/stage/" + s.Name, sheet.Name, "picture", sheet.Name + ".svg", Encoding.UTF8.GetBytes(sheet.Svg));
                _themes[s.Name] = (theme, ground, sky);
            }
            catch (StageFault f) { build.Fault(f.Message); }
    }

    /// <summary>The ground and what comes with it lie in one file, all that a difficulty can change in another.</summary>
    private void Write(Build build, StagePlan plan, StageNames names)
    {
        if (!_themes.TryGetValue(plan.Theme, out var look)) throw plan.Rooms[0].Line.Fault(0, $"there is no theme \"{plan.Theme}\"");
        new StageChecks(plan, names).Run();
        var stage = new StageContext(plan, new(plan), names, look.Theme, look.Ground, look.Sky, new(build, plan.Name, plan.File), new());
        if (!plan.IsVariant)
        {
            new MapWriter(stage).Write();
            Add(build, plan, plan.Name, stage.File);
        }
        stage = stage with { Templates = new(build, plan.FullName, plan.File), File = new() };
        new RoomWriter(stage).Write();
        foreach (StageRoom room in plan.Rooms)
            foreach (StageOrder order in room.Orders.Values.Where(o => o.Letter != '@' && room.Find(o.Letter) is not null).OrderBy(o => o.Letter))
                try { Write(stage, room, order); }
                catch (StageFault f) { plan.Fault(f); }
        Add(build, plan, plan.FullName, stage.File);
    }

    private static void Write(StageContext stage, StageRoom room, StageOrder order)
    {
        if (char.IsAsciiDigit(order.Letter)) new MoverWriter(stage).Write(room, new(room, order));
        else if (order.Kind == "foe") new FoeWriter(stage).Foe(room, order);
        else if (order.Kind == "fight") new FoeWriter(stage).Fight(room, order);
        else if (order.Kind == "called") new FoeWriter(stage).Called(room, order);
        else if (order.Kind == "boss") new FoeWriter(stage).Boss(room, order);
        else if (!new EventWriter(stage).Write(room, order) && !new GateWriter(stage).Write(room, order)) throw order.Line.Fault(1, $"letters know no \"{order.Kind}\"");
    }

    private static void Add(Build build, StagePlan plan, string name, StageFile file) => build.Add(Data + name, name, "text", plan.File, Encoding.UTF8.GetBytes(file.Data.ToJson()));
}
