namespace Varno.Screens.Rewards;

/// <summary>The reward popup in the colour of how well something went.</summary>
public sealed class NewRewardPopupUI : RewardPopupUI, IThemedRewardScreen
{
    /// <summary>What stands behind the rewards, one for each theme.</summary>
    [Bound] private SceneObject[] backgrounds = [];
    /// <summary>The title's colour in each theme.</summary>
    [TemplateField] public Color[] titleColors = [];

    public void Setup(List<NetRewardInfo> p_listNetGachaRewardInfo, float delayTime, PopupTheme theme)
    {
        ChangeTheme(theme);
        Setup(p_listNetGachaRewardInfo, delayTime);
    }

    public void Setup(NetRewardsEntity p_rewardsEntity, bool p_isCeiling, PopupTheme theme)
    {
        ChangeTheme(theme);
        Setup(p_rewardsEntity, p_isCeiling);
    }

    private void ChangeTheme(PopupTheme theme)
    {
        for (int i = 0; i < backgrounds.Length; i++) backgrounds[i].IsOn = i == (int)theme;
        titleText.Color = titleColors[(int)theme];
    }
}
