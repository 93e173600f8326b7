namespace Varno.Battle;

/// <summary>Whom a hero's body has met first since it last began to hit.</summary>
internal sealed class Encounter
{
    /// <summary>Ticks for which he knows who it was: as long as a further step of a skill waits for its key.</summary>
    private const int Remembered = 64;

    private Collider2D? _body;
    /// <summary>Somebody else may come out of the pool to which he has gone.</summary>
    private string _id = "";
    private int _since;
    /// <summary>Where he was last. Who falls by the first hit is gone before anybody asks.</summary>
    private Bounds _last;

    public bool IsAny => _body is not null;
    public StageObjBase? Who => HeroController.Who(_body);
    /// <summary>That one is still there.</summary>
    public bool IsThere => Who is { } who && who.sNetSerialID == _id && who.IsAlive();
    public bool IsFresh => IsThere && GameLogicUpdateManager.GameFrame - _since < Remembered;

    public void Forget() => _body = null;

    public void Meet(StageObjBase who, Collider2D? body)
    {
        if (_body is null && body is not null) (_body, _id, _since, _last) = (body, who.sNetSerialID, GameLogicUpdateManager.GameFrame, body.Bounds);
    }

    /// <summary>Where that one is, as near to the height of a place as his body reaches. Whoever is gone stays where he was.</summary>
    public Vector3 At(Vector3 here)
    {
        if (EngineObject.Exists(_body) && _body!.ComponentEnabled && Who?.sNetSerialID == _id) _last = _body.Bounds;
        return here with { X = _last.Center.X, Y = Math.Clamp(here.Y, _last.Min.Y, _last.Max.Y) };
    }
}
