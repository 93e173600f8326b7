namespace Varno.Battle;

/// <summary>Whoever stays in it for a moment comes out somewhere else.</summary>
internal sealed class Pipe(MapObjEvent map) : MapThing(map)
{
    private const string Splash = "fx_pipe_000";

    private readonly List<(VarnoCharacter Hero, float Left)> _waiting = [];
    /// <summary>They came out here, and have to leave first.</summary>
    private readonly List<VarnoCharacter> _guests = [];

    public override bool AnswersAlways => true;
    public override float Delay => 0;

    private Vector3 Goal => Map.Transform.Position + Data.MoveToPos;
    private Bounds Box => Map.SceneObject.Get<BoxCollider2D>()!.Bounds;

    public override void Ready() => StageResManager.LoadFx(Splash, 2);

    /// <summary>Whoever is in it waits anew.</summary>
    public override void Pass(StateText state) { }

    public override void Begin(Transform? cause)
    {
        if (cause?.SceneObject.Get<VarnoCharacter>() is not { } hero || _guests.Contains(hero) || _waiting.Exists(w => w.Hero == hero)) return;
        _waiting.Add((hero, Data.fMoveTime));
        Map.IsRunning = true;
    }

    public override void Run()
    {
        _guests.RemoveAll(hero => !IsThere(hero));
        for (int i = _waiting.Count - 1; i >= 0; i--)
        {
            (VarnoCharacter hero, float left) = _waiting[i];
            if (IsThere(hero) && left > Step)
            {
                _waiting[i] = (hero, left - Step);
                continue;
            }
            _waiting.RemoveAt(i);
            if (IsThere(hero)) Send(hero);
        }
        Map.IsRunning = _waiting.Count + _guests.Count > 0;
    }

    private bool IsThere(VarnoCharacter hero) => EngineObject.Exists(hero) && !hero.IsDead() && StageResManager.CheckBoundsIntersectNoZEffect(Box, hero.Controller.Collider2D.Bounds);

    private void Send(VarnoCharacter hero)
    {
        FxManager.Instance.Play(Splash, hero.AimPosition, Quaternion.Identity);
        ReturnPoints.Put(hero, Goal);
        hero.vLastStandPt = Goal;
        foreach (EventPointBase point in Fight.Now.Events)
            if (point is MapObjEvent { Thing: Pipe other } && other != this && other.IsThere(hero)) other.Welcome(hero);
        FxManager.Instance.Play(Splash, hero.AimPosition, Quaternion.Identity);
        Map.SoundSource.PlaySE("BattleSE", "bt_getitem02");
    }

    private void Welcome(VarnoCharacter hero)
    {
        _guests.Add(hero);
        Map.IsRunning = true;
    }
}
