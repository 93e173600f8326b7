namespace Varno.Game.Tests;

public class LoopTests
{
    private sealed class Stepper(string name, List<string> log, Action<Stepper>? then = null) : IManagedUpdateBehavior, IManagedFixedUpdateBehavior, ILogicUpdate
    {
        public void UpdateFunc() => Step();
        public void FixedUpdateFunc() => Step();
        public void LogicUpdate() => Step();

        private void Step()
        {
            log.Add(name);
            then?.Invoke(this);
        }
    }

    private readonly List<string> _log = [];

    public LoopTests()
    {
        Statics.Reset();
        Log.Sink = _ => { };
    }

    [Fact]
    public void Steps_survive_changes_and_failures()
    {
        UpdateManager manager = UpdateManager.Instance;
        Stepper b = new("b", _log), d = new("d", _log);
        manager.AddUpdate(new Stepper("a", _log, _ => { manager.RemoveUpdate(b); manager.AddUpdate(d); }));
        manager.AddUpdate(b);
        manager.AddUpdate(new Stepper("c", _log, _ => throw new InvalidOperationException()));
        EngineHost.RunFrame(0.02f);
        Assert.Equal(["a", "c", "d"], _log);
        manager.Pause = true;
        EngineHost.RunFrame(0.02f);
        Assert.Equal(3, _log.Count);
    }

    /// <summary>Whatever flies goes as far from one tick to the next on any device.</summary>
    [Fact]
    public void Steps_and_ticks_follow_each_other_alike_however_many_frames_come()
    {
        Assert.StartsWith("step tick step step tick step step step tick step step step tick", Order(60));
        foreach (int rate in (int[])[21, 30, 50, 75, 144, 240]) Assert.StartsWith(Order(rate), Order(60));

        string Order(int rate)
        {
            Statics.Reset();
            _log.Clear();
            UpdateManager.Instance.AddFixedUpdate(new Stepper("step", _log));
            GameLogicUpdateManager.Instance.AddUpdate(new Stepper("tick", _log));
            GameLogicUpdateManager.Instance.Init();
            for (int i = 0; i < (rate == 60 ? 12 : 10) * rate; i++) EngineHost.RunFrame(1f / rate);
            Assert.InRange(_log.Count(static what => what == "step"), 590, 721);
            return string.Join(' ', _log);
        }
    }

    [Fact]
    public void Other_threads_hand_over_a_task_a_frame()
    {
        UpdateManager manager = UpdateManager.Instance;
        var other = new Thread(() => { foreach (string task in (string[])["one", "two"]) manager.AddMainThreadTask(() => _log.Add(task)); });
        other.Start();
        other.Join();
        EngineHost.RunFrame(1 / 60f);
        Assert.Equal(["one"], _log);
        EngineHost.RunFrame(1 / 60f);
        Assert.Equal(["one", "two"], _log);
    }

    [Theory]
    [InlineData(60, 21)]
    [InlineData(600, 205)]
    public void The_logic_clock_ticks_at_its_own_pace(int frames, int ticks)
    {
        GameLogicUpdateManager clock = GameLogicUpdateManager.Instance;
        clock.AddUpdate(new Stepper("tick", _log));
        EngineHost.RunFrame(1 / 60f);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.BATTLE_START);
        for (int i = 0; i < frames; i++) EngineHost.RunFrame(1 / 60f);
        Assert.Equal((ticks, ticks), (GameLogicUpdateManager.GameFrame, _log.Count));
        clock.isPause = true;
        EngineHost.RunFrame(0.1f);
        Assert.Equal(ticks, GameLogicUpdateManager.GameFrame);
        clock.Stop();
        Assert.Equal(0, GameLogicUpdateManager.GameFrame);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tick_comes_before_the_frames_walk_whoever_is_asked_for_first(bool clockFirst)
    {
        Stepper tick = new("tick", _log), frame = new("frame", _log);
        if (clockFirst) GameLogicUpdateManager.Instance.AddUpdate(tick);
        UpdateManager.Instance.AddUpdate(frame);
        GameLogicUpdateManager.Instance.AddUpdate(tick);
        GameLogicUpdateManager.Instance.Init();
        EngineHost.RunFrame(0.04f);
        Assert.Equal(["tick", "frame"], _log);
    }

    /// <summary>A picture that follows a runner must not jerk, whatever the screen's rate.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_steady_run_is_drawn_in_even_steps(int rate)
    {
        var path = new TickPath();
        float x = 0, last = 0;
        GameLogicUpdateManager clock = GameLogicUpdateManager.Instance;
        clock.AddUpdate(new Stepper("tick", _log, _ => path.Go(new(x += 1, 0, 0))));
        clock.Init();
        for (int i = 0; i < rate * 5; i++)
        {
            EngineHost.RunFrame(1f / rate);
            Assert.Equal(1 / (rate * GameLogicUpdateManager.m_fFrameLen), path.Now.X - last, 3);
            last = path.Now.X;
        }

        path.Carry(Vector3.UnitY);
        Assert.Equal((last, 1f), (path.Now.X, path.Now.Y));
        path.Put(new(50, 0, 0));
        Assert.Equal(50, path.Now.X);
    }

    [Fact]
    public void Scene_services_are_found_or_made_and_survive_scenes()
    {
        UpdateManager placed = new SceneObject("placed").Add<UpdateManager>();
        Assert.Same(placed, UpdateManager.Instance);
        Scenes.Load("next");
        for (int i = 0; i < 4; i++) EngineHost.RunFrame(0.02f);
        Assert.Same(placed, UpdateManager.Instance);
        EngineObject.RemoveNow(placed.SceneObject);
        Assert.Equal("UpdateManager", UpdateManager.Instance.SceneObject.Name);
    }
}
