namespace Varno.Engine.Tests;

/// <summary>Checks the motions that come with the game.</summary>
public class CommonMotionTests
{
    private static readonly string[] FilledByHeroes = ["stand_special", "btskillclip"];

    public CommonMotionTests()
    {
        Statics.Reset();
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
        List<string> faults = [];
        TextAssets.ReadFolder(Path.Combine(folder, "assets"), faults.Add);
        Assert.Empty(faults);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(6)]
    [InlineData(8)]
    public void Heroes_have_a_motion_for_every_state_and_weapon(int equip)
    {
        Animator animator = ModelLibrary.Build("ch001_000")!.Copy().Add<Animator>();
        animator.Controller = ModelLibrary.Controller("NewEmptyController");
        animator.SetFloat(NameHash.Of("fEquip"), equip);
        foreach (string state in animator.Controller!.States.Values.Select(s => s.Name).ToArray())
        {
            if (FilledByHeroes.Any(state.StartsWith)) continue;
            animator.Play(state);
            Assert.True(animator.Current().IsNamed(state));
        }
        Assert.Empty(ClipLibrary.StandIns);
    }

    [Theory]
    [InlineData("jar_hopper")]
    [InlineData("lamp_moth")]
    [InlineData("wheel_gunner")]
    [InlineData("turret")]
    [InlineData("warden_osk")]
    public void Every_family_of_foes_can_stand_move_fight_and_fall(string model)
    {
        Animator animator = ModelLibrary.Build(model)!.Copy().Add<Animator>();
        foreach (string clip in "idle_loop run_loop hurt_loop debut dead shot".Split(' ')) animator.Play("X@" + clip);
        for (int skill = 1; skill <= 4; skill++)
            foreach (string phase in new[] { "", "_start", "_loop", "_end" }) animator.Play($"X@skill_0{skill}{phase}");
        Assert.Empty(ClipLibrary.StandIns);
    }

    /// <summary>A start, the loop and what is hidden behind it follow each other on a page: where one ends the next begins.</summary>
    [Fact]
    public void Every_hero_has_a_temper_and_introduces_himself_without_a_jump()
    {
        string[] heroes = [.. ModelLibrary.Names.Where(name => name.StartsWith("ch", StringComparison.Ordinal) && name.EndsWith("_000", StringComparison.Ordinal))];
        Assert.True(heroes.Length > 100);
        List<string> faults = [.. heroes.Where(hero => ClipLibrary.Find(hero, "win") is null).Select(hero => hero + " has no temper")];
        foreach (string hero in heroes)
        {
            SceneObject model = ModelLibrary.Build(hero)!.Copy();
            Animator animator = model.Add<Animator>();
            Quaternion[] rest = PoseAt("ui_debut_loop", 0);
            foreach ((string clip, float time) in new[] { ("ui_debut_start", 0.999f), ("ui_debut_loop", 0.999f), ("ui_debut_loop_egg", 0), ("ui_debut_loop_egg", 0.999f) })
                if (PoseAt(clip, time).Zip(rest, (a, b) => MathF.Abs(Quaternion.Dot(a, b))).Min() < 0.99f) faults.Add($"{hero} jumps at {time:0} of {clip}");
            EngineObject.RemoveNow(model);

            Quaternion[] PoseAt(string clip, float time)
            {
                if (ClipLibrary.Exact([hero, "human"], clip) is null) faults.Add($"{hero} has no {clip}");
                animator.Play(NameHash.Of(clip), 0, time);
                return Array.ConvertAll(model.Get<Figure>()!.Nodes, node => node.LocalRotation);
            }
        }
        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("stand_atk")]
    [InlineData("crouch_atk")]
    [InlineData("run_atk_loop")]
    [InlineData("dash_atk_loop")]
    [InlineData("jump_atk_start")]
    [InlineData("fall_atk")]
    [InlineData("wallgrab_atk")]
    [InlineData("wallgrab_turn_atk")]
    [InlineData("slide_atk_end")]
    public void Guns_point_where_the_hero_aims_from_the_first_frame(string state) => PointsAhead("ch001_000", state, until: 1);

    /// <summary>The common way, and one hero of each other one. The shot leaves in the first frame; then it may throw them about.</summary>
    [Theory]
    [InlineData("ch004_000")]
    [InlineData("ch001_000")]
    [InlineData("ch041_000")]
    [InlineData("ch008_000")]
    [InlineData("ch020_000")]
    [InlineData("ch058_000")]
    [InlineData("ch110_000")]
    public void A_full_charge_leaves_where_the_hero_aims(string hero)
    {
        foreach (string state in new[] { "stand", "crouch", "fall", "wallgrab" }) PointsAhead(hero, state + "_charge_atk", until: 0.01f);
    }

    private static void PointsAhead(string name, string state, float until)
    {
        SceneObject hero = ModelLibrary.Build(name)!.Copy();
        Animator animator = hero.Add<Animator>();
        animator.Controller = ModelLibrary.Controller("NewEmptyController");
        animator.SetFloat(NameHash.Of("fEquip"), 1);
        Transform hand = hero.Transform.FindDeep("L BusterPoint")!;
        foreach ((float direction, Vector3 wanted) in new[] { (0f, Vector3.UnitY), (0.5f, Vector3.UnitZ), (1f, -Vector3.UnitY) })
            for (float time = 0; time < until; time += 0.1f)
            {
                animator.SetFloat(NameHash.Of("fDirection"), direction);
                animator.Play(NameHash.Of(state), 0, time);
                Assert.True(Vector3.Dot(-hand.Up, wanted) > 0.9f, $"{name} {state} at {time}: {-hand.Up} in place of {wanted}");
            }
    }
}
