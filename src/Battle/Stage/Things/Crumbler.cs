namespace Varno.Battle;

/// <summary>Cracks piece after piece, from one side to the other; each breaks a moment later. Then it mends them in the same order.</summary>
internal sealed class Crumbler(MapObjEvent map) : MapThing(map)
{
    /// <summary>Seconds for which a cracked piece still carries.</summary>
    private const float Holds = 0.5f;

    private Piece[] _pieces = [];
    private float _left;
    private bool _mends, _fromRight;

    private MutliMove Times => Map.Lists.listMutliMove.FirstOrDefault() ?? new();

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Order((Data.nType & (int)CrumblerMarks.FromRight) != 0
            || (Data.nType & (int)CrumblerMarks.FromWhoCame) != 0 && cause?.Position.X > Map.SceneObject.Get<BoxCollider2D>()!.Bounds.Center.X);
        Map.IsRunning = _pieces.Length > 0;
    }

    private void Order(bool fromRight)
    {
        _fromRight = fromRight;
        if (_pieces.Length == 0) _pieces = Piece.Of(Map);
        _pieces = [.. _pieces.OrderBy(p => fromRight ? -p.Place.Position.X : p.Place.Position.X)];
    }

    public override void Pass(StateText state)
    {
        Order(state.Pass(_fromRight));
        (_left, _mends) = (state.Pass(_left), state.Pass(_mends));
        state.Pass(_pieces, piece => piece.Pass(state));
    }

    public override void Run()
    {
        foreach (Piece piece in _pieces)
            if (piece.GivesWay(Step)) Map.SoundSource.PlaySE("HitSE", "ht_pot01");
        if ((_left -= Step) > 0) return;
        Piece? next = Array.Find(_pieces, p => p.IsLost == _mends);
        if (_mends) next?.Mend();
        else next?.Crack(Holds);
        _left = Times.fMoveTime;
        if (Array.Exists(_pieces, p => p.IsLost == _mends)) return;
        (_mends, _left) = (!_mends, _mends ? 0 : Times.fDT);
        if (_mends) return;
        if (Data.bLoop) Map.Start(Data.fDelayTime);
        else (Map.IsRunning, Map.bCheckAble) = (false, true);
    }
}
