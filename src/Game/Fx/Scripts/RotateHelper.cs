namespace Varno.Game;

/// <summary>Spins an object, or lets it go round a centre as well.</summary>
public sealed class RotateHelper : Component
{
    public enum Space { World, Self }

    [TemplateField] public bool IsPause, _isRevolveMode;
    /// <summary>Whose coordinates the centre is told in.</summary>
    [TemplateField] public Space _coordinate;
    [TemplateField] public Vector3 _rotateCenter, _rotateAxis = Vector3.UnitY;
    /// <summary>Degrees a second.</summary>
    [TemplateField] public float _rotateSpeed;

    private Vector3 _originLocalPosition, _normalVector;
    private Quaternion _originRotation = Quaternion.Identity;

    private Vector3 FromCenter => (_coordinate == Space.World ? Transform.Position : Transform.LocalPosition) - _rotateCenter;

    protected override void OnCreated() => (_originRotation, _originLocalPosition, _normalVector) = (Transform.Rotation, Transform.LocalPosition, FromCenter);

    protected override void OnFrame()
    {
        if (IsPause) return;
        Quaternion turn = Rotations.About(_rotateAxis, _rotateSpeed * GameTime.Delta);
        Transform.Rotation = Quaternion.Normalize(turn * Transform.Rotation);
        if (!_isRevolveMode) return;
        _normalVector = Vector3.Transform(_normalVector, turn);
        if (_coordinate == Space.World) Transform.Position = _rotateCenter + _normalVector;
        else Transform.LocalPosition = _rotateCenter + _normalVector;
    }

    public void StopRotate()
    {
        if (!IsPause) Reset(true);
    }

    public void StartRotate()
    {
        if (IsPause) Reset(false);
    }

    /// <summary>Back to where it began, its way round the centre included.</summary>
    private void Reset(bool pause)
    {
        IsPause = pause;
        (Transform.Rotation, Transform.LocalPosition) = (_originRotation, _originLocalPosition);
        _normalVector = FromCenter;
    }
}
