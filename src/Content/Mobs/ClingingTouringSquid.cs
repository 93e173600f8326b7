namespace Varno.Content.Mobs;

/// <summary>A Touring Squid of the other line: shots spin it, and it sits on the head of whom it holds.</summary>
public class ClingingTouringSquid : TouringSquid
{
    /// <summary>Degrees a second for each push.</summary>
    private const float Spin = 100;

    private float _turned;

    public ClingingTouringSquid() => Stays = true;

    protected override float Above => 0.5f;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        _turned = 0;
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame || Pushes == 0 || ModelTransform is not { } model) return;
        _turned = (_turned + Pushes * Spin * GameTime.Delta) % 360;
        model.LocalEuler = new(0, _turned, 0);
    }
}
