namespace Varno.Game;

/// <summary>Blows that the whole screen feels.</summary>
public partial class VarnoUIBase
{
    private bool isShaking;

    /// <summary>Pushes it to the side, by a force that goes from one value to another.</summary>
    public void ShakeX(float time, float start, float end) => Push(Vector3.UnitX, time, start, end);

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
