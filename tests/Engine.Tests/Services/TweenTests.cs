namespace Varno.Engine.Tests;

public class TweenTests : EngineFixture
{
    private const float Step = 0.1f;
    private readonly object _owner = new();
    private readonly List<float> _values = [];
    private int _done;

    private Tween Start(float seconds = 0.4f) => Tweens.Value(_owner, 0, 4, seconds, _values.Add).OnComplete(() => _done++);

    /// <summary>What the value was in each step, to two places.</summary>
    private string Path(int steps)
    {
        _values.Clear();
        Frames(steps, Step);
        return string.Join(' ', _values.Select(v => MathF.Round(v, 2)));
    }

    [Fact]
    public void A_value_arrives_and_completes_once_and_never_in_the_call_that_starts_it()
    {
        Start();
        Start(0);
        Assert.Equal((0, 0), (_values.Count, _done));
        Assert.Equal("1 4", Path(1));
        Assert.Equal(1, _done);
        Assert.Equal("2 3 4", Path(9));
        Assert.Equal(("", 2), (Path(3), _done));
    }

    [Fact]
    public void Ways_repeat_go_back_wait_and_can_be_changed_on_the_way()
    {
        Start(0.2f).Repeat(Loop.PingPong, 1);
        Assert.Equal("2 4 2 0", Path(6));
        Start(0.2f).Repeat(Loop.Restart, 2).Delay(0.2f);
        Assert.Equal("0 2 0 2 4", Path(8));
        Assert.Equal(2, _done);
        Tween endless = Start(0.2f).Repeat(Loop.Restart);
        Frames(51, Step);
        Assert.Equal(2, _done);
        Tweens.Find(endless.Id)!.Repeat(Loop.Once).OnComplete(() => _done = 100);
        Assert.Equal("4", Path(5));
        Assert.Equal(100, _done);
    }

    [Fact]
    public void A_cancelled_one_stays_where_it_is_unless_it_is_asked_to_complete()
    {
        int first = Start().Id, second = Start().Id;
        Assert.True(first > 0 && second > first);
        Frames(1, Step);
        Tweens.Cancel(first);
        Assert.Equal("2", Path(1));
        _values.Clear();
        Tweens.Cancel(second, complete: true);
        Assert.Equal((4f, 1), (Assert.Single(_values), _done));
        Tweens.Cancel(second, complete: true);
        Assert.Equal(1, _done);
        Assert.True(Start().Id > second);
        Start().Repeat(Loop.PingPong);
        _values.Clear();
        Tweens.CancelOwner(_owner, complete: true);
        Assert.Equal([4, 0], _values);
        Start();
        Tweens.CancelAll();
        Assert.Equal(("", 3), (Path(9), _done));
    }

    [Fact]
    public void Owners_that_are_gone_end_theirs_and_a_stopped_game_holds_all_but_those_in_real_time()
    {
        var moved = new SceneObject("moved");
        moved.TweenPosition(new Vector3(4, 0, 0), 0.4f).OnComplete(() => _done++);
        GameTime.Scale = 0;
        Start();
        Start().IgnoreTimeScale();
        Assert.Equal("0 1 0 2", Path(2));
        GameTime.Scale = 1;
        EngineObject.Remove(moved);
        Assert.Equal("1 3 2 4 3 4", Path(9));
        Assert.Equal(2, _done);
    }

    [Fact]
    public void Every_easing_begins_and_ends_where_it_should()
    {
        foreach (Ease ease in Enum.GetValues<Ease>())
            Assert.Equal((ease, 0f, ease == Ease.Punch ? 0f : 1f), (ease, MathF.Round(Tweens.Curve(ease, 0), 3), MathF.Round(Tweens.Curve(ease, 1), 3)));
    }
}
