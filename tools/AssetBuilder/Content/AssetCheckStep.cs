using System.Reflection;
using Varno.Battle;
using Varno.Game;

namespace Varno.AssetBuilder;

/// <summary>Reads every text asset as the game will, and tells all faults at once.</summary>
internal sealed class AssetCheckStep : IAssetStep
{
    private static readonly string[] Areas = ["Varno.Engine", "Varno.Game", "Varno.Battle", "Varno.Screens", "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs"];

    public int Order => 50;

    public void Run(Build build)
    {
        LoadClasses();
        foreach (string fault in Doubles(Areas.SelectMany(a => Assembly.Load(a).GetTypes()))) build.Fault(fault);
        const string Error = "error: ";
        Log.Sink = line => build.Fault(line.StartsWith(Error, StringComparison.Ordinal) ? line[Error.Length..] : line);
        foreach (List<AssetSource> assets in build.Bundles.OrderBy(b => b.Key != Build.BuiltIn).Select(b => b.Value))
            foreach (AssetSource a in assets.DistinctBy(a => (a.File, a.Kind))) AssetKinds.Find(a.Kind)?.Arrive?.Invoke(a);
        foreach (string fault in Layouts.Names.SelectMany(Layouts.Check).Concat(Templates.Check())) build.Fault(fault);
        foreach (string name in ModelLibrary.Names) ModelLibrary.Build(name);
        foreach (string name in EffectLibrary.Names) PoolManager.Check(EffectLibrary.Build(name));
        CheckEvents(build);
        if (build.Tables.TryGetValue(nameof(MOB_TABLE), out TableRows? foes)) CheckFoes(foes, build);
        if (build.Tables.TryGetValue(nameof(CHARACTER_TABLE), out TableRows? heroes)) CheckHeroes(heroes, build);
        if (build.Tables.TryGetValue(nameof(EVENT_TABLE), out TableRows? events)) CheckFestivals(events, build);
    }

    /// <summary>What a motion calls and no component does would never happen.</summary>
    private static void CheckEvents(Build build)
    {
        Type[] components = [.. Areas.SelectMany(a => Assembly.Load(a).GetTypes()).Where(t => !t.IsAbstract && typeof(Component).IsAssignableFrom(t))];
        foreach (var calls in build.Of("clip").SelectMany(s => TextLine.Of(s.Path, s.Text)).Where(line => line[0] == "event").GroupBy(line => line[2]))
        {
            if (!Array.Exists(components, type => NamedOperations.Has(type, calls.Key))) build.Fault(calls.First().Fault($"no component does \"{calls.Key}\"").Message);
            if (calls.Key != "PlayFx") continue;
            foreach (TextLine line in calls)
                if (!EffectLibrary.Knows(line[3].Split(',')[0])) build.Fault(line.Fault($"there is no effect {line[3]}").Message);
        }
    }

    /// <summary>Without a class he couldn't do more than run and shoot, without a sheet he would be mute, and without a temper he would stand still where he introduces himself.</summary>
    private static void CheckHeroes(TableRows heroes, Build build)
    {
        foreach ((int id, string column, string value) in heroes.Cells)
            if (column == nameof(CHARACTER_TABLE.s_NAME) && CharacterControlFactory.Find(value) is null) build.Fault($"{nameof(CHARACTER_TABLE)} {id}: there is no class of a hero called {value}");
            else if (column == nameof(CHARACTER_TABLE.s_VOICE) && !build.Of("sound").Any(s => s.Text.Contains($"sheet VOICE_{value} ", StringComparison.Ordinal))) build.Fault($"{nameof(CHARACTER_TABLE)} {id}: there is no sheet VOICE_{value}");
            else if (column == nameof(CHARACTER_TABLE.s_MODEL) && ClipLibrary.Find(value, "ui_debut_start") is null) build.Fault($"{nameof(CHARACTER_TABLE)} {id}: {value} has no temper in clips/tempers.clip, and can't introduce himself");
    }

    /// <summary>Without its icon a festival's tab shows a white square.</summary>
    private static void CheckFestivals(TableRows events, Build build)
    {
        HashSet<string> icons = [.. build.Of("svg").Where(s => s.Folder == "ui/theme/icons").Select(s => s.Name)];
        HashSet<int> festivals = [.. events.Named(nameof(EVENT_TABLE.n_TYPE)).Where(e => (EventType)e.Names == EventType.EVENT_STAGE).Select(e => e.Id)];
        foreach ((int id, string column, string value) in events.Cells)
            if (column == nameof(EVENT_TABLE.s_IMG2) && festivals.Contains(id) && !icons.Contains(value)) build.Fault($"{nameof(EVENT_TABLE)} {id}: there is no icon {value} in ui/theme/icons");
    }

    /// <summary>A foe without a body never comes, and a stage that waits for his end is won at once.</summary>
    private static void CheckFoes(TableRows foes, Build build)
    {
        foreach (var row in foes.Cells.GroupBy(c => c.Id))
        {
            string name = row.FirstOrDefault(c => c.Column == nameof(MOB_TABLE.s_MODEL)).Value ?? "";
            string? fault = Templates.Find(name) switch
            {
                null => $"there is no template {name}".TrimEnd(),
                var t when t.Get<EnemyControllerBase>() is null => $"the template {name} has no class of a foe",
                var t when t.GetBelow<Figure>(includeOff: true) is null && t.GetBelow<ParticleSystem>(includeOff: true) is null => $"of the template {name} nothing can be seen",
                _ => null,
            };
            if (fault is not null) build.Fault($"{nameof(MOB_TABLE)} {row.Key}: {fault}");
        }
    }

    /// <summary>Which components a template could mean by the same name.</summary>
    internal static IEnumerable<string> Doubles(IEnumerable<Type> types) =>
        from t in types
        where !t.IsAbstract && typeof(Component).IsAssignableFrom(t)
        group t by t.Name into same
        where same.Count() > 1
        select $"two components are called {same.Key}, and templates know nothing else of them: {string.Join(", ", same.Select(t => t.FullName).Order(StringComparer.Ordinal))}";

    /// <summary>Layouts and templates name classes of the game.</summary>
    public static void LoadClasses()
    {
        foreach (string area in Areas) Assembly.Load(area);
    }

    /// <summary>Where the assets of that name lie, and the objects that they become.</summary>
    public IEnumerable<string> Describe(Build build, string unit)
    {
        string name = unit.ToLowerInvariant();
        foreach ((string bundle, AssetSource a) in build.Bundles.SelectMany(b => b.Value.Where(a => a.Name == name).Select(a => (b.Key, a))))
        {
            yield return $"{a.Kind} in bundle {bundle}, from {a.File}";
            if (AssetKinds.Find(a.Kind)?.Load(a) is SceneObject template)
                foreach (string line in ObjectText.Lines(template, "  ")) yield return line;
        }
    }
}
