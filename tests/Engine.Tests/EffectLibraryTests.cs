namespace Varno.Engine.Tests;

public sealed class EffectLibraryTests : IDisposable
{
    private const string Text = """
        palette zq    FFFFFF>FF0000>000000  *zq*
        palette any   FFFFFF>00FF00>000000  *
        tfx_*         life=.8 | flash
        tfx_on_*      life=3 loop | glow
        *tboom*       | burst n=7
        *tboom_fire*  | ring
        tfx_tboom_special  life=2 size=2 class=Special se=HitSE,ht_x,0.2 se=HitSE,ht_y endse=HitSE,ht_z pal=late | beam
        tcopy         = tfx_tboom_special life=5
        palette late  FFFFFF>0000FF>000000
        """;

    public EffectLibraryTests()
    {
        Statics.Reset();
        EffectLibrary.Read("library.effect", Text);
    }

    public void Dispose() => Statics.Reset();

    [Theory]
    [InlineData("tfx_a", 0.8f, false, "Flash")]
    [InlineData("TFX_ON_A", 3, true, "Glow")]                    // names are found whatever their case
    [InlineData("tfx_tboom", 0.8f, false, "Burst")]              // a word replaces the parts
    [InlineData("tfx_on_tboom_fire_1", 3, true, "Ring")]         // the longer word wins, the beginning still tells the time
    [InlineData("tfx_tboom_special", 2, false, "Beam")]          // its own line wins
    [InlineData("tcopy", 5, false, "Beam")]
    public void TheMostTellingLineWins(string name, float life, bool loops, string part)
    {
        EffectInfo info = EffectLibrary.Build(name).Get<EffectInfo>()!;
        Assert.Equal((life, loops, true), (info.TimeBackToPool, info.Loops, EffectLibrary.Knows(name)));
        Assert.Equal(part, EffectLibrary.Find(name).Parts[0].Kind.ToString());
    }

    [Fact]
    public void CopiesKeepWhatTheTextTellsTheGame()
    {
        SceneObject copy = EffectLibrary.Build("tcopy").Copy();
        EffectInfo info = copy.Get<EffectInfo>()!;
        Assert.Equal(("Special", 5f), (info.ClassName, info.TimeBackToPool));
        Assert.Equal(["HitSE", "ht_x,0.2", "HitSE", "ht_y"], info.Sounds);
        Assert.Equal(["HitSE", "ht_z"], info.EndSounds);
        ParticleSystem s = copy.Get<ParticleSystem>()!;
        Assert.Equal(new Color(0, 0, 1), s.StartColor);          // a palette may be told after its use
        s.StartColor = new(1, 0, 0, 0.5f);
        Assert.Equal(new Color(1, 0, 0, 0.5f), s.SceneObject.Copy().Get<ParticleSystem>()!.StartColor);
        Assert.Equal(new Color(0, 0, 1), EffectLibrary.Build("tcopy").Get<ParticleSystem>()!.StartColor);
    }

    [Fact]
    public void AnUnknownNameStillShowsSomething()
    {
        var log = new List<string>();
        Action<string> sink = Log.Sink;
        Log.Sink = log.Add;
        try
        {
            SceneObject effect = EffectLibrary.Build("nobody_zq").Copy();
            EffectLibrary.Build("nobody_zq");
            EngineHost.RunFrame(1 / 60f);
            Assert.True(effect.Get<ParticleSystem>()!.Count > 0);
            Assert.Equal(new Color(1, 0, 0), effect.Get<ParticleSystem>()!.StartColor);
            Assert.False(EffectLibrary.Knows("nobody_zq"));
            Assert.Contains("nobody_zq", EffectLibrary.StandIns);
            Assert.Single(log, l => l.Contains("nobody_zq", StringComparison.Ordinal));
        }
        finally { Log.Sink = sink; }
    }

    [Theory]
    [InlineData("x | burst speed=3", "burst has no key \"speed=3\"")]
    [InlineData("x | burst v=fast", "v=fast")]
    [InlineData("x | bang", "there is no part \"bang\"")]
    [InlineData("x life=0 | burst", "life=0")]
    [InlineData("x | burst as=cow", "there is no shape \"cow\"")]
    [InlineData("x | burst at=3", "at=3")]
    [InlineData("x |", "a part is missing")]
    [InlineData("x color=red | burst", "no setting \"color=red\"")]
    [InlineData("palette x FFFFFF", "no three colours")]
    [InlineData("x = X", "another effect")]
    [InlineData("GOOD_one | flash", "\"GOOD_one\" has a line already")]
    public void FaultsNameFileLineAndField(string line, string fault)
    {
        var faults = new List<string>();
        EffectLibrary.Read("faulty.effect", "good_one | burst\n" + line, faults.Add);
        Assert.Contains(fault, Assert.Single(faults), StringComparison.Ordinal);
        Assert.StartsWith("faulty.effect:2: ", faults[0], StringComparison.Ordinal);
        Assert.True(EffectLibrary.Knows("good_one"));
    }

    [Fact]
    public void AheadIsWhereTheObjectPointsOnTheScreen()
    {
        var o = new SceneObject("turned");
        (float Yaw, float ScaleX, float Roll, float X, float Y)[] cases =
            [(0, 1, 0, 1, 0), (180, 1, 0, -1, 0), (0, -1, 0, -1, 0), (90, 1, 0, 1, 0), (115, 1, 0, 1, 0), (-115, 1, 0, -1, 0), (0, 1, 90, 0, 1)];
        foreach (var c in cases)
        {
            o.Transform.Euler = new(0, c.Yaw, c.Roll);
            o.Transform.LocalScale = new(c.ScaleX, 1, 1);
            var space = new FlatSpace(o.Transform, 1);
            Assert.True(Vector2.Distance(space.Ahead, new(c.X, c.Y)) < 0.01f, $"{c}: {space.Ahead}");
            if (c.Roll == 0) Assert.True(space.Up.Y > 0.99f, $"{c}: {space.Up}");
        }
    }
}
