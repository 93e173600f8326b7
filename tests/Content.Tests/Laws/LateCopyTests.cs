using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Whoever comes back to a fight has new copies of all foes. He is told how they stand, and from then on sees what the others see.</summary>
[Trait("takes", "55 s")]
public class LateCopyTests : DuelFixture
{
    /// <summary>What is seen of a foe in a tick: where it is, what it does, what is left of it, whether it can be hit, how many of its shots wait somewhere, whom it has called, and what everybody feels of it: a wind, another weight, and walls that give no hold.</summary>
    private readonly record struct View(Vector3 At, string Look);

    private const int Watches = 15 * Second, Settles = 6 * Second, Late = 5;

    private readonly List<(int Tick, string Foe, int Status, string More)> _news = [];
    /// <summary>The tick of the fight at which somebody comes back.</summary>
    private int _comes;

    [Theory]
    [InlineData(false, 15)]
    [InlineData(false, 21)]
    [InlineData(false, 27)]
    [InlineData(true, 15)]
    [InlineData(true, 21)]
    [InlineData(true, 27)]
    [InlineData(true, 34)]
    [InlineData(true, 38)]
    public void A_new_copy_is_told_all_that_stays_on_a_foe(bool wardens, int comes)
    {
        _comes = comes * Second;
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
        {
            _news.Clear();
            (List<View> there, string told, Vector3 hero) = Lead(row);
            if (there.Count == Watches && Fault(there, Join(row, told, hero)) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}");
            if (Broken() is { } error) faults.Add($"{row.n_ID} {row.s_NAME} {error}");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Whoever_tells_how_he_stands_goes_on_without_those_who_have_fallen()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: true))
        {
            EnemyControllerBase foe = Share(row, leads: true);
            for (int i = 0; i < Watches && Called().Length == 0; i += Second) Watch(foe, new(1), Second);
            foreach (EnemyControllerBase called in Called())
            {
                called.Kill();
                StageUpdate.RemoveEnemy(called);
            }
            foe.Pass(new StateText());
            Watch(foe, new(1), Settles);
            if (Broken() is { } error) faults.Add($"{row.n_ID} {row.s_NAME} {error}");
        }
        Faults.None(faults);

        static EnemyControllerBase[] Called() => [.. Fight.Now.Foes.Select(entry => entry.mEnemy).OfType<EnemyControllerBase>().Where(one => one.sNetSerialID.Contains('.'))];
    }

    /// <summary>A box has as much left as those whom it has let out.</summary>
    [Theory]
    [InlineData("Besk")]
    [InlineData("Dozz")]
    public void Whoever_comes_back_hurts_a_box_through_its_own(string name)
    {
        _comes = Settles;
        MOB_TABLE row = Foe(name);
        (_, string told, Vector3 hero) = Lead(row);
        Join(row, told, hero);
        EnemyControllerBase[] here = [.. Fight.Now.Foes.Select(static entry => entry.mEnemy).OfType<EnemyControllerBase>()];
        EnemyControllerBase box = here.Single(foe => foe.EnemyID == row.n_ID);
        int before = box.Hp;
        foreach (EnemyControllerBase one in here)
            if (one != box) one.Hurt(new() { dmg = one.MaxHp / 2, nSubPartID = 0 });
        Assert.True(box.Hp < before);
    }

    /// <summary>The first one comes alone, and may fall before the other one is out.</summary>
    [Fact]
    public void Nobody_comes_out_of_Besks_box_twice()
    {
        MOB_TABLE row = Foe("Besk");
        EnemyControllerBase besk = Share(row, leads: true);
        Watch(besk, new(1), Settles, over: () => Out<Snid>().Length > 0);
        EnemyControllerBase snid = Out<Snid>()[0];
        snid.Hurt(new() { dmg = snid.MaxHp });
        Assert.Equal((besk.MaxHp / 2, 0), (besk.Hp, Out<Rull>().Length));
        Watch(besk, new(1), Settles);
        StageUpdate.RemoveEnemy(snid);
        besk = ComeBack(row, Tell(besk));
        besk.UpdateStatus((int)Besk.MainStatus.Skill1, "", null);
        Watch(besk, new(1), Settles);
        Assert.Equal((0, 1), (Out<Snid>().Length, Out<Rull>().Length));

        static T[] Out<T>() where T : EnemyControllerBase => [.. Scenes.FindAll<T>().Where(static one => one is { InGame: true, Hp: > 0 })];
    }

    [Fact]
    public void Whoever_comes_back_sees_the_next_dog_as_well()
    {
        MOB_TABLE row = Foe("Cast of Rutil, Dog");
        EnemyControllerBase cast = Share(row, leads: true);
        Whistle();
        cast = ComeBack(row, Tell(cast));
        Assert.Single(Dogs());
        Dogs()[0].Kill();
        Whistle();
        Assert.Single(Dogs());

        void Whistle()
        {
            Watch(cast, new(1), Settles);
            cast.UpdateStatus((int)CastOfRutilDog.MainStatus.Skill4, "", null);
            Watch(cast, new(1), Settles);
        }

        static DoorstopDog[] Dogs() => [.. Scenes.FindAll<DoorstopDog>().Where(static dog => dog.InGame)];
    }

    [Fact]
    public void Whoever_comes_back_sees_both_halves_of_Laag_while_he_moves()
    {
        MOB_TABLE row = Foe("Laag");
        EnemyControllerBase laag = Share(row, leads: true);
        Watch(laag, new(1), Settles);
        laag.UpdateStatus((int)Laag.MainStatus.Skill0, "", null);
        Watch(laag, new(1), Settles, over: () => Bricks().Count(static at => at.IsOn) == 5);
        (bool IsOn, float X)[] before = Bricks();
        laag = ComeBack(row, Tell(laag));
        // Those that were on their way are laid.
        Assert.Equal(before.Select(static at => at.X), Bricks().Select(static at => at.X));
        Assert.InRange(Bricks().Count(static at => at.IsOn), 5, 8);

        (bool IsOn, float X)[] Bricks() => [.. Enumerable.Range(0, 21).Select(i => laag.Transform.FindDeep("House")!.FindDeep($"Brick{i}")!).Select(static brick => (brick.SceneObject.IsOn, MathF.Round(brick.Position.X)))];
    }

    [Fact]
    public void Whoever_comes_back_breaks_no_bowl_of_Onnis_twice()
    {
        MOB_TABLE row = Foe("Onni");
        EnemyControllerBase onni = Share(row, leads: true);
        Watch(onni, new(1), Settles);
        onni.Hurt(new() { dmg = onni.MaxHp / 5 });
        onni = ComeBack(row, Tell(onni));
        onni.Hurt(new() { dmg = 1 });
        Assert.Equal(2, Enumerable.Range(0, 4).Count(bowl => onni.Transform.FindDeep($"Bowl{bowl}")!.SceneObject.IsOn));
    }

    [Fact]
    public void Whoever_comes_back_can_hurt_Fyr_as_long_as_her_shutter_stands()
    {
        MOB_TABLE row = Foe("Fyr");
        EnemyControllerBase fyr = Share(row, leads: true);
        for (int i = 0; i < 60 && fyr.Hurt(new() { dmg = 1 }) == fyr.MaxHp; i++) Watch(fyr, new(1), Second);
        fyr = ComeBack(row, Tell(fyr));
        int health = fyr.Hp;
        fyr.Hurt(new() { dmg = health / 10 });
        Assert.True(fyr.Hp < health);
    }

    [Fact]
    public void Whoever_comes_back_sees_how_long_the_spark_of_a_Fuse_Eel_still_is()
    {
        MOB_TABLE row = Foe("Fuse Eel");
        EnemyControllerBase eel = Share(row, leads: true);
        eel.Hurt(new() { dmg = eel.MaxHp / 2 });
        float length = Bolt().LocalScale.Y;
        eel = ComeBack(row, Tell(eel));
        Assert.Equal(length, Bolt().LocalScale.Y, 3);

        Transform Bolt() => eel.Transform.FindDeep("Bolt")!;
    }

    [Fact]
    public void Whoever_comes_back_below_a_Hook_Owl_can_jump_up_to_it()
    {
        MOB_TABLE row = Foe("Hook Owl");
        EnemyControllerBase owl = Share(row, leads: true);
        owl.Controller.SetLogicPosition(new(owl.Transform.Position with { Y = 3 }));
        Vector3 below = new(owl.Transform.Position.X - 1, 0, 0);
        Prey.Controller.SetLogicPosition(new(below));
        Until(() => !Prey.Hooks.IsStandJumpCB(), within: 2);
        ComeBack(row, Tell(owl), below);
        Until(() => !Prey.Hooks.IsStandJumpCB(), within: 2);
    }

    /// <summary>What has failed since it was asked last.</summary>
    private string? Broken()
    {
        string? error = Said.Find(static line => line.Contains("Exception", StringComparison.Ordinal));
        Said.Clear();
        return error;
    }

    /// <summary>For most of the time both copies are at one place and do the same. Late news cut a moment here and there.</summary>
    private static string? Fault(List<View> there, List<View> here)
    {
        if (here.Count < there.Count) return "is gone";
        int last = there.Count - Late;
        int[] strange = [.. Enumerable.Range(Settles, last - Settles).Where(tick => !there.GetRange(tick - Late, 2 * Late).Exists(view => view.Look == here[tick].Look && Vector3.Distance(view.At, here[tick].At) < 1))];
        return strange.Length > (last - Settles) / 4 ? $"is {here[strange[^1]]} and not {there[strange[^1]]}" : null;
    }

    private EnemyControllerBase Share(MOB_TABLE row, bool leads)
    {
        Begin();
        StageRun.Current = new() { Difficulty = 1, IsCoop = true };
        StageUpdate.bIsHost = leads;
        return Meet(row, new(1));
    }

    private (List<View> Seen, string Told, Vector3 Hero) Lead(MOB_TABLE row)
    {
        EnemyControllerBase foe = Share(row, leads: true);
        int begin = GameLogicUpdateManager.GameFrame;
        GenericEventManager.Instance.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, (who, status, more) => _news.Add((GameLogicUpdateManager.GameFrame - begin - _comes, who, status, more)));
        Watch(foe, new(1), _comes);
        string told = Tell(foe);
        Vector3 hero = Prey.Controller.LogicPosition.vec3;
        return (See(foe, Watches), told, hero);
    }

    private static string Tell(EnemyControllerBase foe)
    {
        var state = new StateText();
        foe.Pass(state);
        BattleState.PassCalled(state);
        return state.ToString();
    }

    /// <summary>A new copy that has been told how the old one stood, and where the hero was.</summary>
    private EnemyControllerBase ComeBack(MOB_TABLE row, string told, Vector3? hero = null)
    {
        EnemyControllerBase foe = Share(row, leads: false);
        Watch(foe, new(1), Late);
        if (hero is { } place) Prey.Controller.SetLogicPosition(new(place));
        var state = new StateText(told);
        foe.Pass(state);
        BattleState.PassCalled(state);
        Assert.True(state.IsOver, row.s_NAME);
        return foe;
    }

    private List<View> Join(MOB_TABLE row, string told, Vector3 hero)
    {
        EnemyControllerBase foe = ComeBack(row, told, hero);
        int begin = GameLogicUpdateManager.GameFrame;
        Queue<(int Tick, string Foe, int Status, string More)> news = new(_news.Where(one => one.Tick >= 0));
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
            seen.Add(new(foe.Transform.Position, $"{Moves.Now(foe)} {string.Join(',', parts)} {foe.GuardTransform?.Count} {foe.AllowAutoAim} {foe.ModelTransform?.LocalScale.Y:0.0} {Scenes.FindAll<LocateBullet>().Count(static shot => !shot.bIsEnd)} {string.Join(',', Fight.Now.Foes.Where(static entry => entry.mEnemy is { Hp: > 0 }).Select(static entry => entry.mEnemy!.sNetSerialID))} {Fight.Now.Wind.x} {Fight.Now.ExtraGravity.y} {WallJumpLock.IsOn}"));
        }
        return seen;
    }
}
