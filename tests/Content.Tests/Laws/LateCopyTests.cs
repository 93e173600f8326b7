using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Whoever comes back to a fight has new copies of all foes. He is told how they stand, and from then on sees what the others see.</summary>
public class LateCopyTests : DuelFixture
{
    /// <summary>What is seen of a foe in a tick: where it is, what it does, what is left of it and whether it can be hit.</summary>
    private readonly record struct View(Vector3 At, string Look);

    private const int Comes = 15 * Second, Watches = 15 * Second, Settles = 6 * Second, Late = 5;

    private readonly List<(int Tick, string Foe, int Status, string More)> _news = [];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_copy_is_told_all_that_stays_on_a_foe(bool wardens)
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
        {
            _news.Clear();
            (List<View> before, List<View> there, string told, Vector3 hero) = Lead(row);
            if (there.Count == Watches && Fault(before, there, Join(row, told, hero), wardens) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}");
        }
        Faults.None(faults);
    }

    /// <summary>What small foes do by themselves each copy does at another time, but all do the same things.</summary>
    private static string? Fault(List<View> before, List<View> there, List<View> here, bool wardens)
    {
        HashSet<string> known = [.. before.Concat(there).Select(view => view.Look)];
        View[] settled = [.. here.Skip(Settles)];
        View[] strange = [.. settled.Where(view => !known.Contains(view.Look))];
        if (strange.Length > settled.Length / 4) return $"is another: {strange[0].Look}";
        if (settled.Select(view => view.Look).Distinct().Count() == 1 && there.Count(view => view.Look == settled[0].Look) < there.Count / 2) return $"does nothing but {settled[0].Look}";
        int away = Enumerable.Range(Settles, settled.Length - Late).Count(tick => !there.GetRange(tick - Late, 2 * Late).Exists(view => Vector3.Distance(view.At, here[tick].At) < 1));
        return wardens && away > settled.Length / 3 ? $"is elsewhere, at the end at {here[^1].At} and not {there[^1].At}" : null;
    }

    private EnemyControllerBase Share(MOB_TABLE row, bool leads)
    {
        Begin();
        StageUpdate.SetStageName("", 1, returnToBoot: false, registerPve: true, registerPvp: false);
        StageUpdate.bIsHost = leads;
        return Meet(row, new(1));
    }

    private (List<View> Before, List<View> After, string Told, Vector3 Hero) Lead(MOB_TABLE row)
    {
        EnemyControllerBase foe = Share(row, leads: true);
        int begin = GameLogicUpdateManager.GameFrame;
        GenericEventManager.Instance.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, (who, status, more) => _news.Add((GameLogicUpdateManager.GameFrame - begin - Comes, who, status, more)));
        List<View> before = See(foe, Comes);
        var state = new StateText();
        foe.Pass(state);
        Vector3 hero = Prey.Controller.LogicPosition.vec3;
        return (before, See(foe, Watches), state.ToString(), hero);
    }

    private List<View> Join(MOB_TABLE row, string told, Vector3 hero)
    {
        EnemyControllerBase foe = Share(row, leads: false);
        Watch(foe, new(1), Late);
        Prey.Controller.SetLogicPosition(new(hero));
        var state = new StateText(told);
        foe.Pass(state);
        Assert.True(state.IsOver, row.s_NAME);
        int begin = GameLogicUpdateManager.GameFrame;
        Queue<(int Tick, string Foe, int Status, string More)> news = new(_news.Where(one => one.Tick > 0));
        return See(foe, Watches, () =>
        {
            while (news.TryPeek(out var next) && next.Tick <= GameLogicUpdateManager.GameFrame - begin)
            {
                news.Dequeue();
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, next.Foe, next.Status, next.More);
            }
        });
    }

    private List<View> See(EnemyControllerBase foe, int ticks, Action? before = null)
    {
        List<View> seen = [];
        while (seen.Count < ticks && foe.InGame)
        {
            Watch(foe, new(1), 1, before);
            IEnumerable<string> parts = foe.SceneObject.GetAllBelow<Renderer>().Where(part => part is MeshRenderer or SkinnedRenderer && part.ComponentEnabled).Select(part => part.SceneObject.Name);
            seen.Add(new(foe.Transform.Position, $"{Moves.Now(foe)} {string.Join(',', parts)} {foe.GuardTransform?.Count} {foe.AllowAutoAim} {foe.ModelTransform?.LocalScale.Y:0.0}"));
        }
        return seen;
    }
}
