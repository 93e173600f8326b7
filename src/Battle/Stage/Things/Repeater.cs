namespace Varno.Battle;

/// <summary>Calls an event again and again: for the rest of the stage, or only as long as a hero is in its box.</summary>
internal sealed class Repeater(MapObjEvent map) : MapThing(map)
{
    private readonly List<VarnoCharacter> _heroes = [];
    private float _left;

    private bool OnlyWhileThere => Data.mapEvent == (int)MapEventEnum.RE_CALL_EVENT;

    public override void Begin(Transform? cause)
    {
        (Map.IsRunning, Map.bCheckAble) = (true, false);
        if (OnlyWhileThere && _left == 0) CallNow(cause);
        if (HeroOf(cause) is { } hero && !_heroes.Contains(hero)) _heroes.Add(hero);
    }

    public override void Run()
    {
        _heroes.RemoveAll(hero => !EngineObject.Exists(hero) || OnlyWhileThere && !IsThere(hero));
        if (OnlyWhileThere && _heroes.Count == 0) (Map.IsRunning, Map.bCheckAble) = (false, true);
        else if ((_left -= Step) <= 0) CallNow(_heroes.Count > 0 ? _heroes[0].Transform : StageUpdate.GetMainPlayerTrans());
    }

    public override void Pass(StateText state) => _left = state.Pass(_left);

    private void CallNow(Transform? cause)
    {
        _left = Data.fMoveTime;
        Call(Data.nType, cause);
    }

    /// <summary>Whoever rides touches things with his ride.</summary>
    private static VarnoCharacter? HeroOf(Transform? cause) => cause?.SceneObject.Get<VarnoCharacter>() ?? cause?.SceneObject.Get<RideBaseObj>()?.MasterPilot;

    private bool IsThere(VarnoCharacter hero) => StageResManager.CheckBoundsIntersectNoZEffect(Map.SceneObject.Get<BoxCollider2D>()!.Bounds, hero.Legs.Collider2D.Bounds);
}
