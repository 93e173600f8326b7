using static Varno.Content.Bosses.BS073_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Snid when Besk sends it: does what it is told, and waits in between.</summary>
public sealed class BS087_Controller : BS073_Controller, ICutlery
{
    private static readonly MainStatus[] Missions = [Skill0, Skill5, Skill2];

    private Action? _hurt;
    private bool _obeys;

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
        if (Rests && Hp > 0 && _obeys) UpdateStatus((int)Missions[mission], "", null);
    }

    public void GoOnAlone() => _obeys = false;

    public override int Hurt(HurtPassParam hit)
    {
        int before = Hp, left = base.Hurt(hit);
        if (left < before) _hurt?.Invoke();
        return left;
    }
}
