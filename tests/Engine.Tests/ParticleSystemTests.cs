namespace Varno.Engine.Tests;

public sealed class ParticleSystemTests : IDisposable
{
    private const float Frame = 1 / 60f;

    public ParticleSystemTests()
    {
        Statics.Reset();
        EffectLibrary.Read("test.effect", """
            once_burst   life=1 | burst n=5 v=1 t=.3
            late_burst   life=1 | burst n=3 delay=.2 t=.1
            going_on     life=1 loop | glow s=1 | stream rate=20 v=1 t=.2
            many         life=1 | burst n=200 t=.5
            whirl        life=1 | ring r=1 arc=120 dir=10>730 t=.5
            drawn        life=1 loop | stream world rate=40 area=1 v=0 pull=80 drag=10 t=.8
            flower_bed   life=1 | burst grows n=1 at=-2,.1 v=0 t=.9 | burst grows n=1 at=1,.1 v=0 t=.9
            """);
    }

    public void Dispose() => Statics.Reset();

    private static ParticleSystem Show(string name, SceneObject? below = null) => EffectLibrary.Build(name).Copy(below?.Transform).Get<ParticleSystem>()!;

    private static void Run(float seconds)
    {
        for (float t = 0; t < seconds - Frame / 2; t += Frame) EngineHost.RunFrame(Frame);
    }

    [Fact]
    public void PlaysUntilTheLastParticleIsGone()
    {
        ParticleSystem s = Show("once_burst"), late = Show("late_burst");
        Assert.True(s.IsPlaying);                    // before its first frame as well
        Run(0.1f);
        Assert.Equal(5, s.Count);
        Assert.Equal((true, 0), (late.IsPlaying, late.Count));
        Run(0.15f);
        Assert.Equal(3, late.Count);
        Run(0.2f);
        Assert.False(s.IsPlaying);
        Assert.False(late.IsPlaying);
        s.Play();
        Assert.True(s.IsPlaying);
        Run(0.1f);
        Assert.Equal(5, s.Count);
    }

    /// <summary>They stay in the world, and fly to where the effect is by then.</summary>
    [Fact]
    public void ParticlesAreDrawnToWhatMoves()
    {
        ParticleSystem s = Show("drawn");
        for (int i = 0; i < 60; i++)
        {
            s.Transform.Position += new Vector3(0.05f, 0, 0);
            Run(Frame);
        }
        var particles = new Particle[64];
        int count = s.Read(particles);
        Assert.InRange(count, 20, 40);
        float goal = s.Transform.Position.X;
        Assert.All(particles.Take(count).Where(p => p.Age > 0.4f), p => Assert.InRange(p.Position.X, goal - 1.2f, goal));
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(0.5f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 400);
    }

    [Fact]
    public void NothingGrowsBesideALedge()
    {
        var ledge = new SceneObject("ledge") { Layer = Layers.Number("SemiBlock") };
        ledge.Add<BoxCollider2D>().Size = new(3, 1);
        ledge.Transform.Position = new(0, -0.5f, 0);
        ParticleSystem s = Show("flower_bed");
        Run(0.1f);
        var particles = new Particle[4];
        Assert.Equal(1, s.Read(particles));
        Assert.Equal(1, particles[0].Position.X);
    }

    [Fact]
    public void AnArcTurnsAsItsTextSays()
    {
        ParticleSystem s = Show("whirl");
        var arc = new Particle[1];
        Run(0.4f);
        Assert.Equal(1, s.Read(arc));
        Assert.Equal(10 + 720 * arc[0].Age / 0.5f, arc[0].Rotation, 1f);
        Assert.InRange(arc[0].Rotation, 500, 730);
    }

    [Fact]
    public void LoopsUntilItIsStopped()
    {
        ParticleSystem s = Show("going_on");
        Run(3.5f);
        Assert.InRange(s.Count, 3, 7);
        s.Stop();
        Assert.True(s.IsPlaying);                    // what was given off lives on
        s.Play();
        Run(1);
        Assert.InRange(s.Count, 3, 7);
        s.Stop();
        Run(0.4f);
        Assert.Equal((false, 0), (s.IsPlaying, s.Count));

        s.Play();
        Run(0.2f);
        s.Stop(how: ParticleStop.EmittingAndClear);
        Assert.False(s.IsPlaying);
    }

    [Fact]
    public void PausedItStandsStillAndGoesOnWhereItWas()
    {
        ParticleSystem s = Show("once_burst");
        Run(0.1f);
        s.Pause();
        Run(2);
        Assert.Equal((false, true, true, 5), (s.IsPlaying, s.IsPaused, s.IsAlive(), s.Count));
        s.Play();
        Assert.True(s.IsPlaying);
        Run(0.1f);
        Assert.Equal(5, s.Count);                    // resumed, not begun again
        Run(0.2f);
        Assert.False(s.IsPlaying);
        s.Pause();
        Assert.False(s.IsPaused);                    // what is over can't be paused

        s.Play();
        Run(0.1f);
        s.Pause();
        s.Stop();
        Run(0.4f);
        Assert.False(s.IsAlive());                   // stopped out of the pause
    }

    [Fact]
    public void ChildrenFollowUnlessTheyAreLeftOut()
    {
        ParticleSystem top = Show("going_on"), below = Show("going_on", top.SceneObject);
        Run(0.2f);
        top.Pause(children: false);
        Assert.Equal((true, true), (top.IsPaused, below.IsPlaying));
        top.Play();
        top.Stop(how: ParticleStop.EmittingAndClear);
        Assert.Equal((false, false), (top.IsPlaying, below.IsPlaying));
        top.Play(children: false);
        Assert.Equal((true, false), (top.IsPlaying, below.IsPlaying));
        top.Rewind();
        Assert.Equal((false, 0f), (top.IsPlaying, top.Time));
    }

    [Fact]
    public void HidingClearsAndShowingBeginsAgain()
    {
        ParticleSystem s = Show("going_on");
        Run(0.5f);
        s.SceneObject.IsOn = false;
        Assert.Equal((false, 0), (s.IsPlaying, s.Count));
        s.Play();
        Assert.False(s.IsPlaying);                   // nobody would see it
        s.PlayOnShow = false;
        s.SceneObject.IsOn = true;
        Assert.False(s.IsPlaying);
        s.PlayOnShow = true;
        s.SceneObject.IsOn = false;
        s.SceneObject.IsOn = true;
        Assert.True(s.IsPlaying);
    }

    [Fact]
    public void GameTimeAndTheSettingsOfTheCallerRuleIt()
    {
        ParticleSystem fast = Show("once_burst"), late = Show("once_burst"), still = Show("once_burst"), lasting = Show("once_burst");
        fast.Speed = 5;
        late.Stop(how: ParticleStop.EmittingAndClear);
        late.StartDelay = 0.3f;
        late.Play();
        lasting.StartLifetime = 2;
        Run(0.1f);
        Assert.Equal((0, 0, 5), (fast.Count, late.Count, still.Count));
        GameTime.Scale = 0;
        Run(1);
        Assert.Equal(5, still.Count);
        GameTime.Scale = 1;
        Run(0.3f);
        Assert.Equal((5, 0, 5), (late.Count, still.Count, lasting.Count));
    }

    [Fact]
    public void ParticlesAreLimitedThinnedReadAndWritten()
    {
        ParticleSystem all = Show("many"), few = Show("many");
        few.MaxCount = 10;
        Run(Frame);
        Assert.Equal((64, 10), (all.Count, few.Count));
        ParticleSystem.Density = 0.5f;
        ParticleSystem thin = Show("once_burst");
        Run(Frame);
        Assert.InRange(thin.Count, 2, 3);

        var buffer = new Particle[64];
        int count = few.Read(buffer);
        for (int i = 0; i < count; i++) buffer[i].Position = new(7, 0, 0);
        few.Write(buffer, 4);
        Array.Clear(buffer);
        Assert.Equal((10, 4), (count, few.Read(buffer)));
        Assert.Equal(7, buffer[3].Position.X);
    }

    [Fact]
    public void ASteadyFrameAllocatesNothing()
    {
        for (int i = 0; i < 20; i++) Show("going_on");
        Run(2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Particles.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
