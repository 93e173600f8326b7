namespace Varno.Battle;

/// <summary>A group of events of which only the one that worked last is spent: whoever goes back sets off the others again.</summary>
public sealed class StageOneWorkEvent : EventPointBase
{
    /// <summary>Each with whether it was armed when the group looked last.</summary>
    private readonly List<(EventPointBase Event, bool WasArmed)> _events = [];

    public override StageObjType Kind => StageObjType.STAGEONEWORK_OBJ;
    public override bool IsNeedClip() => false;

    public override void LoadByString(string sLoad)
    {
        StageOneWorkSL data = StageText.Load<StageOneWorkSL>(sLoad);
        StageParts.Load(this, data.Datas, (number, made) =>
        {
            made.IsOn = data.actives.ElementAtOrDefault(number);
            if (made.Get<EventPointBase>() is { } point) _events.Add((point, point.bCheckAble));
        });
    }

    protected override void PassOwn(StateText state)
    {
        for (int i = 0; i < _events.Count; i++) _events[i] = (_events[i].Event, state.Pass(_events[i].WasArmed));
    }

    protected override void UpdateEvent()
    {
        int worked = _events.FindIndex(e => e.Event.bCheckAble != e.WasArmed);
        if (worked < 0) return;
        for (int i = 0; i < _events.Count; i++)
        {
            EventPointBase point = _events[i].Event;
            if (i != worked) point.bCheckAble = true;
            _events[i] = (point, point.bCheckAble);
        }
    }
}
