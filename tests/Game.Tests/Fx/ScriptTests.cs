namespace Varno.Game.Tests;

/// <summary>Small components that templates put on their objects.</summary>
public class ScriptTests : EngineFixture
{
    private static T On<T>(string name = "thing") where T : Component, new() => new SceneObject(name).Add<T>();

    private static Transform At(float x, float y)
    {
        Transform t = new SceneObject("node").Transform;
        t.Position = new(x, y, 0);
        return t;
    }

    [Fact]
    public void A_fuse_burns_down_and_carries_its_sparks()
    {
        var fuse = On<InitLeadWire>();
        fuse.fBurnTime = 1;
        fuse.SceneObject.Add<MeshRenderer>().Mesh = new Mesh { Vertices = [new(0, 0, 0), new(0, 4, 0)], Triangles = [] };
        var spark = On<MoveAccordingY>("spark");
        spark.Transform.SetParent(fuse.Transform);
        spark.MoveNode = [At(0, 0), At(4, 4), At(2, 2)];
        Frames();
        fuse.StartBurn();
        Frames(31);
        Assert.Equal(2, spark.Transform.Position.Y, 0.2f);
        Assert.Equal(spark.Transform.Position.Y, spark.Transform.Position.X, 0.01f);
        Frames(40);
        var block = new PropertyBlock();
        fuse.SceneObject.Get<MeshRenderer>()!.GetProperties(block);
        Assert.InRange(block.GetFloat(Shaders.Id("_ScaleFactor")), 0, 0.05f);
        Vector3 last = spark.Transform.Position;
        foreach (float y in new[] { -1f, 2, 4, 9 }) spark.SetYAndMove(y);      // on a node or past the ends it stays
        Assert.Equal(last, spark.Transform.Position);
    }

    [Theory]
    [InlineData(RotateHelper.Space.World)]
    [InlineData(RotateHelper.Space.Self)]
    public void What_goes_round_a_centre_keeps_its_distance_and_finds_back(RotateHelper.Space space)
    {
        SceneObject o = new("moon") { IsOn = false };
        o.Transform.Position = new(5, 0, 0);
        var moon = o.Add<RotateHelper>();
        (moon._isRevolveMode, moon._coordinate, moon._rotateCenter, moon._rotateAxis, moon._rotateSpeed) = (true, space, new(2, 0, 0), Vector3.UnitZ, 90);
        o.IsOn = true;
        for (int round = 0; round < 2; round++)
        {
            Frames(60);
            Assert.Equal(0, Vector3.Distance(new(2, 3, 0), o.Transform.Position), 0.2f);
            moon.StopRotate();
            Assert.Equal((new Vector3(5, 0, 0), Quaternion.Identity), (o.Transform.Position, o.Transform.Rotation));
            Frames(10);
            moon.StartRotate();
        }
    }

    [Fact]
    public void A_laser_runs_through_the_cells_of_its_sheet()
    {
        var laser = On<FX_Layzer_01>();
        laser.SceneObject.Add<LineRenderer>();
        (laser.uvTieX, laser.uvTieY, laser.lineMaterial) = (4, 2, Shaders.Create("laser"));
        (laser.lineStart, laser.lineEnd) = (At(0, 0).SceneObject, At(3, 0).SceneObject);
        int picture = Shaders.Id("_MainTex");
        Frames(33);
        Assert.Equal((new Vector2(0.25f, 0), new Vector2(0.25f, 0.5f)), (laser.lineMaterial.GetOffset(picture), laser.lineMaterial.GetScale(picture)));
        Assert.Equal(new Vector3(3, 0, 0), laser.SceneObject.Get<LineRenderer>()![1]);
    }

    [Fact]
    public void Taps_take_turns_with_the_sparks()
    {
        EffectLibrary.Read("test.effect", "tap life=1 | burst n=3 t=.5");
        new SceneObject("camera").Add<Camera>();
        var follow = On<MouseFollow>();
        follow.tapEffects = [.. Enumerable.Range(0, 2).Select(_ => On<ParticleSystem>())];
        foreach (ParticleSystem s in follow.tapEffects) (s.Look, s.PlayOnShow) = ("tap", false);
        for (int i = 0; i < 3; i++) Pointers.Feed(i, new(100 * i, 100), true);
        Frames(2);
        Assert.All(follow.tapEffects, s => Assert.True(s.IsPlaying));
        Assert.True(follow.tapEffects[0].Transform.Position.X > follow.tapEffects[1].Transform.Position.X);
        Assert.Equal(1, follow.GetEffectIdx());
    }

    [Fact]
    public void Modules_steer_living_particles_and_nobody_elses_chance()
    {
        EffectLibrary.Read("test.effect", "dust life=9 loop | stream world rate=30 v=4 cone=0 t=9");
        SceneObject o = new("dust") { IsOn = false };
        var dust = o.Add<ParticleSystem>();
        dust.Look = "dust";
        o.IsOn = true;
        Frames(20);
        var drag = o.Add<ModuleDrag>();
        drag.m_Drag = 6;
        Frames(30);
        var all = new Particle[64];
        Assert.True(dust.Read(all) > 10 && all[0].Velocity.X < 1);
        Assert.True(all[0].Position.X > 1);

        EngineObject.RemoveNow(drag);
        var pull = o.Add<ModuleAttractor>();
        pull.m_Attractor = At(0, 50);
        ulong chance = LooseRandom.State;
        dust.Stop();
        Frames(20);
        Assert.Equal(chance, LooseRandom.State);
        dust.Read(all);
        Assert.True(all[0].Velocity.Y > 5);
    }

    [Fact]
    public void An_effect_collapses_and_no_other_with_it()
    {
        EffectLibrary.Read("test.effect", "dust life=2 loop every=2 | stream rate=30 v=4 t=9");
        ParticleSystem one = On<ParticleSystem>(), other = On<ParticleSystem>();
        one.Look = other.Look = "dust";
        one.SceneObject.Add<ModuleParticleCollapse>().m_ParticlesRenderer = one.SceneObject.Get<ParticleRenderer>();
        Frames(61);
        int strength = Shaders.Id("_CollapseStrength");
        Assert.Equal(0.5f, one.SceneObject.Get<ParticleRenderer>()!.SharedMaterial.GetFloat(strength), 0.05f);
        Assert.False(other.SceneObject.Get<ParticleRenderer>()!.SharedMaterial.Has(strength));
    }

    [Fact]
    public void Glowing_materials_get_their_own_light_back()
    {
        Templates.Add("lamp.template", "<template><MapObject Main=\"lamp\"/><node name=\"Glass\"><SpriteRenderer SharedMaterial=\"lamp\"/></node></template>");
        Material lamp = Shaders.Shared("lamp");
        lamp.Set(VarnoMaterialProperty.i_EmissionColor, new Color(0.1f, 0.2f, 0.3f));
        SceneObject o = Templates.Find("lamp")!.Copy();
        Assert.Same(lamp, o.GetBelow<SpriteRenderer>()!.SharedMaterial);
        Frames(60);
        Assert.True(lamp.GetColor(VarnoMaterialProperty.i_EmissionColor).R > 1);
        o.IsOn = false;
        Assert.Equal(new(0.1f, 0.2f, 0.3f), lamp.GetColor(VarnoMaterialProperty.i_EmissionColor));
    }

    [Fact]
    public void A_screen_flickers_for_a_moment_and_only_while_it_is_seen()
    {
        var screen = new SceneObject("screen", new RectTransform());
        var canvas = screen.Add<Canvas>();
        var image = screen.Add<Image>();
        screen.IsOn = false;
        screen.Add<VHSMaterial>().ImageRender = [image];
        screen.IsOn = true;
        canvas.ComponentEnabled = false;
        Assert.Equal(0, Glitches(60 * 60));
        canvas.ComponentEnabled = true;
        Assert.InRange(Glitches(60 * 60), 20, 1500);

        int Glitches(int frames)
        {
            int count = 0;
            for (int i = 0; i < frames; i++)
            {
                Frames();
                if (image.Material is not null) count++;
            }
            return count;
        }
    }
}
