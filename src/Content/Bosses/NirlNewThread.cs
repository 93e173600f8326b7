namespace Varno.Content.Bosses;

/// <summary>Nirl with new thread: she also spits from above, and calls for help. First comes one sort, then the other.</summary>
public sealed class NirlNewThread : Nirl
{
    private const MainStatus Spit = (MainStatus)8;
    private const int Needle = 3, Needles = 3, CallsEvery = 20_000, Later = Summons - 1;
    private static readonly Vector3 Mouth = new(0.75f, 1.3f, 0);

    private bool _hasCalled;

    public NirlNewThread() : base(MainStatus.Moving, MainStatus.Moving, MainStatus.Skill1, MainStatus.Skill2, Spit, Spit) { }

    protected override void OnSpawned()
    {
        _hasCalled = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Spit, "skill_02_start").Enter(() => UpdateDirection()).Then(1);
        On(Spit, 1, "skill_02_loop").Times(Needles, 0.4f, Shoot, 0.2f).Until(() => Played > 0.4f * Needles).Then(2);
        On(Spit, 2, "skill_02_end").Then(MainStatus.Idle);
    }

    /// <summary>She calls in time, whatever she is doing.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (Activate && Hp > 0) _hasCalled |= CallHelp(CallsEvery, _hasCalled ? Later : Summons);
    }

    private void Shoot()
    {
        Sound("nirl_throw");
        FireAt(Needle, At(Mouth));
    }
}
