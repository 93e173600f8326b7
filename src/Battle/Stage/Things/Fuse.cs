namespace Varno.Battle;

/// <summary>A cord that burns down from its top when something calls it. The keg at its foot bursts, and calls another event.</summary>
internal sealed class Fuse(MapObjEvent map) : MapThing(map)
{
    private const string Sheet = "BattleSE", Bang = "fxuse_explosion_000";

    private TileRenderer? _cord;
    private SceneObject? _spark;
    private Wreck? _keg;
    private Tile[] _whole = [], _rest = [];
    /// <summary>The part that hasn't burnt.</summary>
    private float _left = 1;
    private Transform? _cause;

    public override float Delay => 0;
    public override void Ready() => StageResManager.LoadFx(Bang);

    public override void Settle()
    {
        if (Map.SceneObject.GetAllBelow<TileRenderer>(includeOff: true) is not [var cord, var keg]) return;
        (_cord, _keg, _spark) = (cord, keg.SceneObject.GetOrAdd<Wreck>(), cord.Transform.Find("spark")?.SceneObject);
        (_whole, _rest) = (cord.Tiles, [.. cord.Tiles]);
        Show();
    }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (_left <= 0) return;
        (Map.IsRunning, _cause) = (true, cause);
        Sound();
    }

    private void Sound() => Map.SoundSource.PlaySE(Sheet, Map.IsRunning ? "bt_fuse_lp" : "bt_fuse_stop");

    public override void Run()
    {
        _left = MathF.Max(0, _left - Step / Data.fMoveTime);
        Show();
        if (_left > 0) return;
        Map.IsRunning = false;
        Sound();
        Map.SoundSource.PlaySE("HitSE", "ht_pot03");
        FxManager.Instance.Play(Bang, Map.Transform.Position, Quaternion.Identity);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
        _keg?.Break();
        Call(Data.nType, _cause);
    }

    public override void Pass(StateText state)
    {
        _left = state.Pass(_left);
        if (!state.IsTold) return;
        Sound();
        Show();
        if (_left <= 0) _keg?.SceneObject.IsOn = false;
    }

    /// <summary>Cuts off what has burnt, and lets the spark sit there.</summary>
    private void Show()
    {
        if (_cord is null || _whole.Length == 0) return;
        float end = (_whole[^1].At.Y + _whole[^1].Size.Y) * _left;
        for (int i = 0; i < _whole.Length; i++)
        {
            Tile tile = _whole[i];
            float kept = Math.Clamp((end - tile.At.Y) / tile.Size.Y, 0, 1);
            _rest[i] = tile with { At = Vector2.Min(tile.At, new(tile.At.X, end)), Size = tile.Size with { Y = tile.Size.Y * kept }, Part = tile.Part with { Y = tile.Part.Y + tile.Part.Height * (1 - kept), Height = tile.Part.Height * kept } };
        }
        _cord.Tiles = _rest;
        if (_spark is null) return;
        _spark.IsOn = _left is > 0 and < 1;
        _spark.Transform.LocalPosition = new(0, end, 0);
    }
}
