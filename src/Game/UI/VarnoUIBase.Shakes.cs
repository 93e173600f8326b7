namespace Varno.Game;

/// <summary>Blows that the whole screen feels.</summary>
public partial class VarnoUIBase
{
    private const float Degrees = 0.4f, TiltTime = 0.08f;
    private const int Tilts = 2;

    private int shakingId = -1;
    private bool isShaking;

    /// <summary>Tilts it for a moment.</summary>
    public void Shake()
    {
        Tweens.Cancel(shakingId);
        Transform.LocalEuler = default;
        float to = LooseRandom.Range(0, 2) == 0 ? Degrees : -Degrees;
        shakingId = SceneObject.TweenLocalEuler(default, new(0, 0, to), TiltTime).Repeat(Loop.Restart, Tilts).OnComplete(() => Transform.LocalEuler = default).Id;
    }

    /// <summary>Pushes it to the side, by a force that goes from one value to another.</summary>
    public void ShakeX(float time, float start, float end) => Push(Vector3.UnitX, time, start, end);
    /// <summary>The same up and down.</summary>
    public void ShakeY(float time, float start, float end) => Push(Vector3.UnitY, time, start, end);

    private void Push(Vector3 axis, float time, float start, float end)
    {
        if (isShaking) return;
        isShaking = true;
        Vector3 home = Transform.LocalPosition;
        Tweens.Value(SceneObject, start, end, time, force => Transform.LocalPosition = home + axis * (force * LooseRandom.Range(0f, 1f))).OnComplete(() =>
        {
            Transform.LocalPosition = home;
            isShaking = false;
        });
    }
}
