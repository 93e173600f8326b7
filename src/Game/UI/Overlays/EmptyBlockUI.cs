namespace Varno.Game;

/// <summary>Unseen, it catches every touch while something must not be disturbed.</summary>
public class EmptyBlockUI : VarnoUIBase
{
    public static readonly ScreenId<EmptyBlockUI> Id = new("UI_EmptyBlock");
    /// <summary>The same above everything else.</summary>
    public static readonly ScreenId<EmptyBlockUI> OverAll = new("UI_EmptyBlock") { AboveAll = true };

    [Bound] protected Button btn = null!;

    public void SetBlock(bool active)
    {
        btn.SceneObject.Get<HitArea>()!.RaycastTarget = active;
        btn.Interactable = active;
    }

    public override void OnClickCloseBtn() => StartRoutine(CloseSoon());

    private IEnumerator<Wait?> CloseSoon()
    {
        yield return CoroutineDefine._0_3sec;
        base.OnClickCloseBtn();
    }
}
