namespace Varno.Game;

/// <summary>Shows its objects one after the other, and rests after each round.</summary>
public sealed class ImageCycle : Component
{
    [Bound(Optional = true)] private SceneObject[] cycleobjs = [];
    [TemplateField] public float fChangeSpeed = 0.1f, fChangeWait = 0.5f;

    private float fLeftTime, fLeftWaitTime;
    private int nNowIndex;

    protected override void OnCreated() => Show(0);

    protected override void OnFrame()
    {
        if (cycleobjs.Length == 0) return;
        if (fLeftWaitTime > 0)
        {
            fLeftWaitTime -= GameTime.Delta;
            return;
        }
        fLeftTime += GameTime.Delta;
        if (fLeftTime < fChangeSpeed) return;
        fLeftTime -= fChangeSpeed;
        if (nNowIndex + 1 < cycleobjs.Length) Show(nNowIndex + 1);
        else
        {
            fLeftWaitTime = fChangeWait;
            Show(0);
        }
    }

    private void Show(int index)
    {
        nNowIndex = index;
        for (int i = 0; i < cycleobjs.Length; i++) cycleobjs[i].IsOn = i == index;
    }
}
