using static Varno.Content.Bosses.Hask.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Hask loses five plates on the way down, and something with each: columns, gloves, his breath. Gold shows beneath.</summary>
public sealed class HaskUncovered : Hask
{
    private const MainStatus Staggers = (MainStatus)8;
    private const int FewLights = 6, LastPlate = 998;
    private const float StaggerTime = 2, WeakPace = 0.5f;
    /// <summary>Of his health, what is left when a plate falls.</summary>
    private static readonly float[] Steps = [0.8f, 0.7f, 0.5f, 0.4f, 0.3f];

    private readonly List<Transform> _plates = [];
    private int _lost;

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Steps.Length; i++) _plates.Add(Transform.FindDeep($"Plate {i}")!);
    }

    protected override void OnSpawned()
    {
        _lost = 0;
        foreach (Transform plate in _plates) plate.SceneObject.IsOn = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        EntersWaiting(Debut);
        On(Staggers, "hurt_loop").Enter(() => { Extinguish(); FxManager.Instance.EndOf(this); Sound("hask_crack"); }).For(StaggerTime).Then(Idle);
    }

    /// <summary>He begins with what he will lose first.</summary>
    protected override Enum NextMove() => Decisions == 0 ? Columns : base.NextMove();

    /// <summary>What he has lost doesn't come any more.</summary>
    protected override bool Can(MainStatus move) => !(move == Columns && _lost > 1) && !(move == Spray && _lost > 4);

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit), before = _lost;
        while (left > 0 && _lost < Steps.Length && left < MaxHp * Steps[_lost]) Lose(_lost++);
        if (_lost > before) Go(Staggers);
        return left;
    }

    private void Lose(int plate)
    {
        Effect("FX_BOSS_EXPLODE1", _plates[plate].Position);
        _plates[plate].SceneObject.IsOn = false;
        switch (plate)
        {
            case 0: Lights = FewLights; break;
            case 2 or 3: (Gloves[plate - 2] as OldOvenGlove)?.SetWeak(WeakPace); break;
            case 4: VarnoBattleUtility.CallSummonEnemyEvent(Transform, LastPlate); break;
        }
    }
}
