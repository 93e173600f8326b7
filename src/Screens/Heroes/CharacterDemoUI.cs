namespace Varno.Screens.Heroes;

/// <summary>A hero showing off before nothing at all, for whoever films it. R begins anew, E goes on to the end of the introduction.</summary>
public sealed class CharacterDemoUI : VarnoUIBase
{
    public static readonly ScreenId<CharacterDemoUI> Id = new("UI_CharacterDemo");

    private static readonly int Rest = NameHash.Of("3");

    [Bound] private ModelFigure figure = null!;

    private int _hero;

    public void Setup(int heroId)
    {
        (_EscapeEvent, _hero) = (EscapeEvent.CLOSE_UI, heroId);
        figure.Show(heroId, 0, ModelFigure.Plain);
    }

    protected override void OnFrame()
    {
        if (Keyboard.Pressed("R"))
        {
            Silence();
            figure.Again();
        }
        else if (Keyboard.Pressed("E") && figure.Model is { } model)
        {
            Silence();
            model.Get<Animator>()?.Play(Rest);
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
