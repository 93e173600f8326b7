namespace Varno.Game.Tests;

public class EventTests
{
    private readonly List<string> _heard = [];
    private readonly List<string> _log = [];

    public EventTests()
    {
        Statics.Reset();
        Log.Sink = _log.Add;
    }

    private void Say(string what) => _heard.Add(what);

    [Fact]
    public void Handlers_run_in_order_and_a_failure_stops_no_other()
    {
        GenericEventManager bus = GenericEventManager.Instance;
        void A(int n) => Say("a" + n);
        void Broken(int n) => throw new InvalidOperationException("broken");
        bus.AttachEvent<int>(EventManager.ID.GACHA_SKIP, A);
        bus.AttachEvent<int>(EventManager.ID.GACHA_SKIP, Broken);
        bus.AttachEvent<int>(EventManager.ID.GACHA_SKIP, A);
        bus.NotifyEvent(EventManager.ID.GACHA_SKIP, 5);
        Assert.Equal(["a5", "a5"], _heard);
        Assert.Contains(_log, l => l.Contains("broken"));
        bus.DetachEvent<int>(EventManager.ID.GACHA_SKIP, A);
        bus.NotifyEvent(EventManager.ID.GACHA_SKIP, 6);
        Assert.Equal("a6", _heard[^1]);
        Assert.Equal(3, _heard.Count);
        Assert.Throws<InvalidCastException>(() => bus.AttachEvent(EventManager.ID.GACHA_SKIP, () => { }));
    }

    [Fact]
    public void Changes_during_a_notification_count_from_the_next()
    {
        GenericEventManager bus = GenericEventManager.Instance;
        void Second() => Say("second");
        void First()
        {
            Say("first");
            bus.DetachEvent(EventManager.ID.UPDATE_SHOP, Second);
        }
        bus.AttachEvent(EventManager.ID.UPDATE_SHOP, First);
        bus.AttachEvent(EventManager.ID.UPDATE_SHOP, Second);
        bus.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        bus.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        Assert.Equal(["first", "second", "first"], _heard);
    }

    private enum Chat { Login = 5 }
    private enum Match { Login = 5 }

    [Fact]
    public void Messages_reach_those_that_wait_newest_first()
    {
        SignalDispatcher signals = SignalDispatcher.Instance;
        void Once(object? o) => Say("once");
        signals.AddHandler(Chat.Login, o => Say("old"));
        signals.AddHandler(Chat.Login, o => Say("new"));
        signals.AddHandler(Chat.Login, o => Say("first"), priority: 5);
        signals.AddHandler(Chat.Login, Once, isOnce: true);
        signals.AddHandler(Chat.Login, Once, priority: 9);                 // is there already
        signals.Dispatch(Chat.Login, null);
        signals.Dispatch(Match.Login, null);
        signals.Dispatch(Chat.Login, null);
        Assert.Equal(["first", "once", "new", "old", "first", "new", "old"], _heard);
    }

    [Fact]
    public void A_message_that_fails_once_does_not_come_twice()
    {
        SignalDispatcher signals = SignalDispatcher.Instance;
        signals.AddHandler(Chat.Login, _ => { Say("tried"); throw new InvalidOperationException(); }, isOnce: true);
        Assert.Throws<InvalidOperationException>(() => signals.Dispatch(Chat.Login, null));
        signals.Dispatch(Chat.Login, null);
        Assert.Equal(["tried"], _heard);
    }

    private sealed class Listener : Component;

    [Fact]
    public void Whoever_is_removed_while_news_is_told_hears_nothing_of_it()
    {
        News<Action> news = new();
        Listener first = new SceneObject("first").Add<Listener>(), second = new SceneObject("second").Add<Listener>();
        first.HearAlways(news, () => { Say("first"); EngineObject.RemoveNow(second.SceneObject); });
        second.HearAlways(news, () => Say("second"));
        news.Tell!();
        Assert.Equal(["first"], _heard);
    }
}
