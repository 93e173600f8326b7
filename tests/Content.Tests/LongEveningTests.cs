using System.Runtime.CompilerServices;
using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Whoever plays all evening has no more in memory than after the first fight.</summary>
public sealed class LongEveningTests : ServedGame
{
    /// <summary>It has a talk, foes of several sorts and a Warden.</summary>
    private const int Stage = 161;

    [Fact]
    public void Nothing_of_a_fight_stays_when_its_player_is_home()
    {
        Start();
        Login();
        AssertGone(Play());
    }

    [Fact]
    public void Nothing_of_a_game_stays_when_another_begins()
    {
        Start();
        WeakReference[] old = [.. Things(Scenes.Persistent), .. Things(Scenes.Active)];
        Restart();
        AssertGone(old);
    }

    /// <summary>Plays a stage to its end and goes home. Returns what stood there.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference[] Play()
    {
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[Stage];
        string assets = Environment.GetEnvironmentVariable("VARNO_ASSETS")!;
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is not null, 60);
        var tourist = new Tourist(assets);
        while (!tourist.Go(2 * (int)Tourist.Ways(assets, row.s_STAGE).Expected)) Frames();
        WeakReference[] things = Things(Scenes.Active);
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP), 60);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        Frames(120);
        return things;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference[] Things(Scene scene) => [.. scene.Roots.SelectMany(static root => root.GetAllBelow<Component>(includeOff: true)).Select(static part => new WeakReference(part))];

    private static void AssertGone(WeakReference[] things)
    {
        Assert.NotEmpty(things);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(things.Select(thing => thing.Target).OfType<Component>().Select(part => $"{part.GetType().Name} of {part.SceneObject.Name}").Distinct());
    }
}
