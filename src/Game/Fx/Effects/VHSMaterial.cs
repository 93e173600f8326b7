namespace Varno.Game;

/// <summary>Lets the pictures of a screen flicker now and then, like an old tape.</summary>
public sealed class VHSMaterial : Component
{
    private const float thresh = 0.5f;
    /// <summary>Once in so many frames the picture stays as it is.</summary>
    private const int Hold = 30;
    private const int ChanceToBegin = 30;
    private static readonly Vector2 Slip = new(0.03f, 0.004f);

    [TemplateField] public Image[] ImageRender = [];

    private Material? mpb, oldmpb;
    private Canvas? _canvas;
    private int _frame;

    protected override void OnCreated()
    {
        _canvas = SceneObject.Get<Canvas>();
        if (ImageRender is not [{ } first, ..]) return;
        oldmpb = first.Material;
        mpb = oldmpb?.Copy() ?? Shaders.Create("VHS");
        mpb.Set(Shaders.Id("_VhsVOffect"), 128);
        mpb.Set(Shaders.Id("_NoiseCutoff"), 0.7f);
        mpb.SetOffset(Shaders.Id("_MainTex"), Slip);
    }

    protected override void OnStarted() => StartRoutine(Flicker());

    // Only a look: its chance is not that of the battle, which must stay the same for all players.
    private IEnumerator<Wait?> Flicker()
    {
        while (true)
        {
            for (int rest = LooseRandom.Range(5, 10), seconds = 0; seconds <= rest || LooseRandom.Range(0, 100) >= ChanceToBegin;)
            {
                yield return CoroutineDefine._1sec;
                if (_canvas is not { IsWorking: false }) seconds++;
            }
            for (int frames = LooseRandom.Range(45, 75); frames > 0; frames--)
            {
                yield return CoroutineDefine._waitForEndOfFrame;
                while (_canvas is { IsWorking: false }) yield return CoroutineDefine._1sec;
                if (++_frame % Hold != 0) Show(thresh * 100 > LooseRandom.Range(0, 100) ? mpb : oldmpb);
            }
            Show(oldmpb);
        }
    }

    private void Show(Material? material)
    {
        foreach (Image i in ImageRender) i.Material = material;
    }

    protected override void OnDisabled() => Show(oldmpb);
}
