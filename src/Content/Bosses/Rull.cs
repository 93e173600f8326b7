using static Varno.Content.Bosses.RullAlone.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>BS088. Rull when Besk sends him: rolls for a while or goes twice round the room, and waits in between.</summary>
public sealed class Rull : RullAlone, ICutlery
{
    private static readonly MainStatus[] Missions = [Run, Climbing];

    private Action? _hurt;
    private bool _obeys, _climbs;

    public bool IsHere => InGame;
    public bool Rests => Is(Idle);
    public int Health => Hp;
    public int MostHealth => MaxHp;
    protected override bool EndsStage => false;
    protected override int Pause => _obeys ? int.MaxValue : base.Pause;

    protected override void OnSpawned()
    {
        (_hurt, _obeys) = (null, false);
        base.OnSpawned();
    }

    public void Serve(Action hurt)
    {
        (_hurt, _obeys) = (hurt, true);
        Unlock();
    }

    public void Do(int mission)
    {
        if (!Rests || Hp < 1 || !_obeys) return;
        _climbs = Missions[mission] == Climbing;
        UpdateStatus((int)Missions[mission], "", null);
    }

    public void GoOnAlone() => _obeys = false;

    /// <summary>One errand is enough.</summary>
    protected override MainStatus AfterRolling => _obeys ? Idle : Climbing;
    protected override MainStatus AfterClimbing => _obeys && _climbs ? Idle : Run;

    public override int Hurt(HurtPassParam hit)
    {
        int before = Hp, left = base.Hurt(hit);
        if (left < before) _hurt?.Invoke();
        return left;
    }
}
