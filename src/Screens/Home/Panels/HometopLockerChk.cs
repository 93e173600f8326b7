using Varno.Game.Home;

namespace Varno.Screens.Home;

/// <summary>Lies over a button until the player's level opens its feature, and tells which level that is. The feature's name stays above it.</summary>
public sealed class HometopLockerChk : Component
{
    [TemplateField] public UIOpenChk.ChkUIEnum chk;
    [Bound] private Text textLevel = null!;

    private int openRank;

    protected override void OnCreated()
    {
        GenericEventManager.Instance.AttachEvent(EventManager.ID.PLAYER_LEVEL_UP, ChkLv);
        ChkLv();
    }

    protected override void OnStarted() => Uncover();

    protected override void OnRemoved() => GenericEventManager.Instance.DetachEvent(EventManager.ID.PLAYER_LEVEL_UP, ChkLv);

    /// <summary>Once open, a feature stays open.</summary>
    public void ChkLv()
    {
        if (ChkIsOpen()) GenericEventManager.Instance.DetachEvent(EventManager.ID.PLAYER_LEVEL_UP, ChkLv);
    }

    public bool ChkIsOpen()
    {
        bool open = UIOpenChk.GetOpenState(chk, out openRank) == UIOpenChk.OpenStateEnum.OPEN;
        SceneObject.IsOn = !open;
        textLevel.Value = Texts.GetStr("HOME_LEVEL", openRank);
        return open;
    }

    /// <summary>Brings the button's name before this.</summary>
    private void Uncover()
    {
        if (SceneObject.GetAbove<Button>(includeOff: true) is not { } way) return;
        Transform place = Transform;
        while (place.Parent != way.Transform) place = place.Parent!;
        for (int i = 0; i < place.SiblingIndex; i++)
        {
            if (way.Transform.Child(i).SceneObject.Get<Text>() is not { } name) continue;
            name.Transform.SiblingIndex = place.SiblingIndex;
            return;
        }
    }

    public void OnClickNotOpenBtn() => VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", openRank));
}
