using static Varno.Content.Bosses.Dubb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Dubb's second: does what he does, from the other side and a moment later. After three times it falls apart.</summary>
public sealed class DubbSecond : Dubb
{
    private const int ToDeadCount = 3;

    private int _deadCount;

    /// <summary>It leaps while he runs.</summary>
    protected override int BeginsWith => 3;
    protected override float SpinUp => 2;
    /// <summary>It never thinks of anything itself.</summary>
    protected override int Pause => int.MaxValue;

    public void Obey()
    {
        _deadCount = 0;
        Unlock();
    }

    public void Do(MainStatus status)
    {
        if (InGame && Hp > 0 && Is(Idle)) Go(status);
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(Skill0, Skill1);
        // It shows nothing first: whatever it can, he can.
        On(Debut, 3).Then(StartFight);
        Rests(Idle).Enter(() => { TurnToFarWall(); if (_deadCount++ >= ToDeadCount) Kill(); });
    }
}
