namespace Varno.Game;

/// <summary>Something that leans when the player tilts the device.</summary>
[TemplateData]
public sealed class GyroInfo
{
    public Transform _Transform = null!;
    /// <summary>How far it may lean, in degrees.</summary>
    public float OffsetMaxX = 5, OffsetMaxY = 5, OffsetMaxZ = 5;
    public float GyroFactor = 0.05f;
    /// <summary>How it rests.</summary>
    public Vector3 InitLocalEuler;

    internal Vector3 LocalEuler;
    internal int UnmovedCount, tweenUid = -1;
}

/// <summary>Tilts parts of a scene with the device and lets them go back when it lies still.</summary>
public sealed class GyroCamera : Component
{
    private const float sqrMin = 0.2f, SecondsBack = 1;
    private const int UnmovedCountMax = 100;

    [TemplateField] public GyroInfo[] gyroInfoArray = [];
    [TemplateField] public bool Active = true;

    protected override void OnCreated()
    {
        foreach (GyroInfo info in gyroInfoArray) info.LocalEuler = info._Transform.LocalEuler;
        if (!Active) Remove(this);
    }

    protected override void OnFrame()
    {
        foreach (GyroInfo info in gyroInfoArray)
            if (info.tweenUid == -1) UpdateGyro(info, Device.RotationRate);
    }

    private void UpdateGyro(GyroInfo info, Vector3 rate)
    {
        if (rate.LengthSquared() < sqrMin)
        {
            if (info.LocalEuler == info.InitLocalEuler || ++info.UnmovedCount < UnmovedCountMax) return;
            info.UnmovedCount = 0;
            info.tweenUid = Tweens.Value(SceneObject, info.LocalEuler, info.InitLocalEuler, SecondsBack, (Vector3 e) => info._Transform.LocalEuler = e)
                .OnComplete(() => (info.LocalEuler, info.tweenUid) = (info.InitLocalEuler, -1)).Id;
            return;
        }
        info.UnmovedCount = 0;
        var most = new Vector3(info.OffsetMaxX, info.OffsetMaxY, info.OffsetMaxZ);
        info.LocalEuler = Vector3.Clamp(info.LocalEuler + rate * info.GyroFactor, info.InitLocalEuler - most, info.InitLocalEuler + most);
        info._Transform.LocalEuler = info.LocalEuler;
    }
}
