namespace Varno.Battle;

/// <summary>Ends a foe that stays outside the picture for too long; twice as long when nobody has seen it yet. In a room it stays as long as anybody sees it.</summary>
public sealed class StageOutDead : Component
{
    private StageObjBase? _who;
    private float _left;
    private bool _wasSeen;

    public float fDeadTime;

    private string Id => _who?.sNetSerialID ?? "";

    protected override void OnStarted() => (_who, _left) = (SceneObject.Get<StageObjBase>(), 2 * fDeadTime);

    private bool IsInReach()
    {
        if (CameraControl.Main is not { } camera) return true;
        Vector3 at = Transform.Position;
        return at.X >= camera.CameraMinRangeX && at.X <= camera.CameraMaxRangeX && at.Y >= camera.CameraMinRangeY && at.Y <= camera.CameraMaxRangeY;
    }

    protected override void OnLateFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        if (IsInReach())
        {
            (_wasSeen, _left) = (true, fDeadTime);
            return;
        }
        float before = _left;
        _left -= GameTime.Delta;
        if (before > fDeadTime / 2 && _left <= fDeadTime / 2) StageUpdate.Tell(FighterWord.AsksOthers, Id, evenAsGuest: true);
        if (_left > 0) return;
        if (_who is EnemyControllerBase foe) foe.bNeedDead = true;
        Remove(this);
    }

    /// <summary>Somebody else loses sight of it.</summary>
    public void CheckCountDown()
    {
        if (_wasSeen && IsInReach()) StageUpdate.Tell(FighterWord.IsSeen, Id, evenAsGuest: true);
    }

    public void ReSetCountDown() => _left = _wasSeen ? fDeadTime : 2 * fDeadTime;
}
