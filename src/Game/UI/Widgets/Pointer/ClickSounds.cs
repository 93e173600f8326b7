namespace Varno.Game;

/// <summary>Gives a button or a toggle its sound.</summary>
public sealed class UIButtonSE : Component
{
    [TemplateField] public SystemSE SystemSE_CueID;

    protected override void OnStarted()
    {
        if (SystemSE_CueID == SystemSE.NONE) return;
        if (SceneObject.Get<Button>() is { } button) button.Clicked.Add(Play);
        else SceneObject.Get<Toggle>()?.Changed.Add(_ => Play());
    }

    private void Play() => AudioManager.Instance.PlaySystemSE(SystemSE_CueID);
}

/// <summary>The sound of a click into a text field.</summary>
public sealed class VarnoInputFieldSoundHelper : Component, IPointerClick
{
    [TemplateField] public bool PointClickSE = true;

    public void OnPointerClick(PointerEvent e)
    {
        if (PointClickSE) PlaySE("SystemSE,sys_ok01");
    }

    /// <summary>Plays a cue by "sheet,cue".</summary>
    public void PlaySE(string sheetAndCue)
    {
        if (sheetAndCue.Split(',') is [var sheet, var cue]) AudioManager.Instance.Play(sheet, cue);
    }
}

/// <summary>The same, once for as long as the player types.</summary>
public sealed class VarnoInputTextSoundHelper : Component
{
    private bool canPlayClickInputSE = true;

    public void OnClickInputArea()
    {
        if (canPlayClickInputSE) AudioManager.Instance.PlaySystemSE(SystemSE.SELECT);
        canPlayClickInputSE = false;
    }

    public void OnEndEditInput() => canPlayClickInputSE = true;
}

/// <summary>Lets what is clicked jump a little.</summary>
public sealed class VarnoButtonEft : Component, IPointerClick
{
    private const float Seconds = 0.08f, Larger = 1.15f;

    private Vector3 defaultScale;

    protected override void OnCreated() => defaultScale = Transform.LocalScale;

    public void OnPointerClick(PointerEvent e)
    {
        Transform.LocalScale = defaultScale;
        if (!Tweens.IsTweening(SceneObject)) SceneObject.TweenScale(defaultScale * Larger, Seconds).With(Ease.Punch);
    }
}
