namespace Varno.Content.Heroes;

/// <summary>A scarf that streams out when its wearer runs, and falls together when he stands or sits.</summary>
public class Scarf : Component
{
    private const float OpensIn = 0.3f, Rolled = 0.2f;

    private bool _isOpen;
    private int _tween = -1;
    private float _open;

    public VarnoCharacter Wearer { get; set; } = null!;

    protected override void OnFrame()
    {
        switch (Wearer.CurMainStatus)
        {
            // It opens whole before it falls.
            case MainStatus.IDLE when _isOpen && _tween == -1:
            case MainStatus.RIDE_ARMOR when _isOpen: Unroll(false); break;
            case MainStatus.WALK or MainStatus.DASH or MainStatus.AIRDASH when !_isOpen: Unroll(true); break;
        }
    }

    private void Unroll(bool opens)
    {
        Tweens.Cancel(_tween);
        _isOpen = opens;
        _tween = Tweens.Value(SceneObject, opens ? 0 : 1, opens ? 1 : 0, OpensIn, open => _open = open).OnComplete(() => _tween = -1).Id;
    }

    /// <summary>His motions have just laid it out whole.</summary>
    protected override void OnLateFrame() => Transform.LocalScale = new(1, 1, Rolled + (1 - Rolled) * _open);
}
