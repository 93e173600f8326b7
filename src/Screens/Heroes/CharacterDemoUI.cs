namespace Varno.Screens.Heroes;

/// <summary>A hero's introduction before a plain ground, for whoever makes or films it. R begins anew, E goes on to the hidden pose, a drag turns the hero.</summary>
public sealed class CharacterDemoUI : VarnoUIBase
{
    public static readonly ScreenId<CharacterDemoUI> Id = new("UI_CharacterDemo");

    [Bound] private ModelFigure figure = null!;
    [Bound] private ModelRotateDrag objDrag = null!;

    public void Setup(int heroId)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        figure.Turner = objDrag;
        figure.Show(heroId, 0, ModelFigure.Plain);
    }

    protected override void OnFrame()
    {
        if (Keyboard.Pressed("R"))
        {
            Silence();
            figure.Again();
        }
        else if (Keyboard.Pressed("E") && figure.Debut is { } debut)
        {
            Silence();
            debut.ShowSecret();
        }
    }

    private static void Silence()
    {
        AudioManager.Instance.Stop(AudioChannelType.Sound);
        AudioManager.Instance.Stop(AudioChannelType.Voice);
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        figure.SetActive(enable);
    }

    public override void OnClickCloseBtn()
    {
        Silence();
        base.OnClickCloseBtn();
    }
}
