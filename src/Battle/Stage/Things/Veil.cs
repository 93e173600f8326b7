namespace Varno.Battle;

/// <summary>Something before the fighters that grows transparent while a hero is behind it, and is whole again as soon as nobody is.</summary>
internal sealed class Veil(MapObjEvent map) : MapThing(map)
{
    /// <summary>How much of it goes in a step.</summary>
    private const float Fading = 0.01f;

    private Piece[] _pieces = [];
    private float _part = 1;

    /// <summary>Either its list names what fades, or what stays.</summary>
    public override void Settle()
    {
        bool names = Data.mapEvent == (int)MapEventEnum.TRANSPARENTBYIN && Map.Lists.listMutliAni.Count > 0;
        _pieces = names ? [.. Map.Lists.listMutliAni.Select(n => Map.Transform.Find(n.aniName)).OfType<Transform>().Select(t => new Piece(t))] : Piece.Of(Map);
    }

    public override void Begin(Transform? cause) => (Map.IsRunning, Map.bCheckAble) = (true, false);

    public override void Pass(StateText state) => _part = state.Pass(_part);

    public override void Run()
    {
        Bounds box = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        bool isSomebodyThere = Data.bCheckPlayer && Fight.Now.Players.Exists(hero => StageResManager.CheckBoundsIntersectNoZEffect(box, hero.Controller.Collider2D.Bounds));
        _part = isSomebodyThere ? MathF.Max(_part - Fading, Data.fMoveTime) : 1;
        foreach (Piece piece in _pieces)
        {
            piece.Fade(_part);
            if ((Data.nType & 1) != 0) piece.IsSolid = _part > Data.fMoveTime;
        }
        if (_part >= 1) (Map.IsRunning, Map.bCheckAble) = (false, true);
    }
}
