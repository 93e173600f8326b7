using static Varno.Content.Bosses.SnidInTheLight.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>BS087. Snid when Besk sends it: does what it is told, and waits in between.</summary>
public sealed class Snid : SnidInTheLight, ICutlery
{
    private static readonly MainStatus[] Missions = [Skill0, Skill5, Skill2];

    private Action? _hurt;
    private bool _obeys;

    public bool IsHere => InGame;
    public bool Rests => Is(Idle) && _rounds == 0;
    private int _rounds;
    public int Health => Hp;
    public int MostHealth => MaxHp;
    protected override bool EndsStage => false;
    protected override int Pause => _obeys ? int.MaxValue : base.Pause;

    protected override void OnSpawned()
    {
        (_hurt, _obeys, _rounds) = (null, false, 0);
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
        if (mission == 0) _rounds = 3;
        else Go1(Missions[mission]);
    }

    private void Go1(MainStatus move)
    {
        Target = StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, 0);
        if (Target is { } guest) TargetPos = guest.Controller.LogicPosition;
        UpdateStatus((int)move, "", null);
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (_rounds == 0 || !InGame || Hp < 1 || !Is(Idle) || Seconds < 0.5f) return;
        _rounds--;
        Go1(StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, 2500L * 2500) is null ? Skill0 : Skill1);
    }

    public void GoOnAlone() => (_obeys, _rounds) = (false, 0);

    public override int Hurt(HurtPassParam hit)
    {
        int before = Hp, left = base.Hurt(hit);
        if (left < before) _hurt?.Invoke();
        return left;
    }
}
