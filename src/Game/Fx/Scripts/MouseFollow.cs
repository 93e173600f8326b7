namespace Varno.Game;

/// <summary>Lets sparks fly where the player taps.</summary>
public sealed class MouseFollow : Component
{
    [TemplateField] public Camera? _Camera;
    /// <summary>They take turns.</summary>
    [TemplateField] public ParticleSystem[] tapEffects = [];
    /// <summary>How far before the camera they are.</summary>
    [TemplateField] public float distanceCamera = 10;

    private int nowIdx;

    protected override void OnFrame()
    {
        // By index, because walking the list itself would cost memory every frame.
        for (int i = 0; i < Pointers.All.Count; i++)
            if (Pointers.All[i] is { Pressed: true } touch) Spark(touch.Position);
    }

    private void Spark(Vector2 at)
    {
        if (tapEffects.Length == 0 || (_Camera ??= VarnoSceneManager.Instance.MainCamera) is not { } camera) return;
        ParticleSystem effect = tapEffects[GetEffectIdx()];
        effect.Transform.Position = camera.ScreenToWorld(new(at, distanceCamera));
        effect.Rewind();
        effect.Play();
    }

    public int GetEffectIdx()
    {
        if (nowIdx >= tapEffects.Length) nowIdx = 0;
        return nowIdx++;
    }
}
