namespace Varno.Content.Heroes;

/// <summary>CH001_001. Vermil with a scarf that streams out when he runs and falls together when he stands.</summary>
public class ScarfVermil : Vermil
{
    private const float OpensIn = 0.3f, Rolled = 0.2f;

    [Part("ShawlMesh_e")] private readonly Transform _scarf = null!;

    private bool _isOpen;
    private int _tween = -1;
    private float _open;

    protected override void OnLogicUpdate()
    {
        switch (_refEntity.CurMainStatus)
        {
            // It opens whole before it falls.
            case MainStatus.IDLE when _isOpen && _tween == -1: Unroll(false); break;
            case MainStatus.WALK or MainStatus.DASH or MainStatus.AIRDASH when !_isOpen: Unroll(true); break;
        }
    }

    protected override bool Board(RideBaseObj ride)
    {
        if (!base.Board(ride)) return false;
        Unroll(false);
        return true;
    }

    private void Unroll(bool opens)
    {
        if (_scarf is null) return;
        Tweens.Cancel(_tween);
        _isOpen = opens;
        _tween = Tweens.Value(SceneObject, opens ? 0 : 1, opens ? 1 : 0, OpensIn, open => _open = open).OnComplete(() => _tween = -1).Id;
    }

    /// <summary>His motions have just laid it out whole.</summary>
    protected override void OnLateFrame()
    {
        if (_scarf is not null) _scarf.LocalScale = new(1, 1, Rolled + (1 - Rolled) * _open);
    }
}
