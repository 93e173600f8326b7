using Varno.Game.Heroes;
using Varno.Game.Mosaic;
using Varno.Game.Stages;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>The next star of a hero: which skills it opens, and what it costs.</summary>
public sealed class CharacterInfoUpgrade : ShowcasePage<CharacterInfoUI>
{
    [Bound] private StarClearComponent stars = null!;
    [Bound] private SkillButton[] opened = [];
    [Bound] private SceneObject materialPanel = null!, notInCrew = null!, nothingNew = null!, atTop = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button upgradeButton = null!;
    [Bound] private Text textTitle = null!;

    private STAR_TABLE? Next => Screen.Own is null ? null : Tables.GetStarTable(StarTableType.Character, Screen.Shown, Screen.Star) is { n_MATERIAL: not 0 } next ? next : null;

    public override void Refresh()
    {
        stars.SetActiveStar(Screen.Star, next: true);
        int[] skills = [.. OpenedBy(Screen.Row, Screen.Star + 1).Take(opened.Length)];
        for (int i = 0; i < opened.Length; i++)
        {
            opened[i].SceneObject.IsOn = i < skills.Length;
            if (i < skills.Length) opened[i].Setup(skills[i], 1, SkillButton.StatusType.DEFAULT);
        }
        bool top = Screen.Star >= ItemStats.TopStar;
        (atTop.IsOn, nothingNew.IsOn) = (top, !top && skills.Length == 0);
        // Nothing that a star opens works by itself: it is learned or chosen on the page of skills.
        textTitle.Key = top ? "SORT_STAR" : skills.Length == 0 ? "STAR_NEXT" : "STAR_OPENS";
        (materialPanel.IsOn, notInCrew.IsOn, upgradeButton.SceneObject.IsOn) = (Next is not null, Screen.Own is null, !top);
        upgradeButton.Interactable = Next is { } next && cost.Show(next.n_MATERIAL);
    }

    /// <summary>The skills that a star opens: passive ones first, then changes of the active ones.</summary>
    internal static IEnumerable<int> OpenedBy(CHARACTER_TABLE hero, int star)
    {
        for (int slot = HeroSkills.FirstPassive; slot <= HeroSkills.LastPassive; slot++)
            if (HeroSkills.Passive(hero, slot) is var (passive, at, _) && at == star && passive != 0) yield return passive;
        for (int slot = 1; slot <= 2; slot++)
            for (int change = 1; change <= HeroSkills.Changes; change++)
                if (HeroSkills.Change(hero, slot, change) is var (skill, at) && at == star && skill != 0) yield return skill;
    }

    public void OnClickUpgradeStarBtn()
    {
        if (Next is not { } next || !cost.IsEnough) return;
        Net.Send(new CharacterUpgradeStarReq { CharacterId = Screen.Shown, UpgradeId = next.n_ID }, _ =>
        {
            // Before a fight the list holds only those who may go.
            if (UI.IsOpen(StageScreens.GoCheck)) CharacterHelper.Instance.SortCharacterListNoFragmentNoSave();
            else CharacterHelper.Instance.SortCharacterList();
            // Stars count in the Mosaic, which shall ask anew.
            DeepRecordHelper.Instance.ApiRefreshTime = VarnoGameManager.Instance.ServerTimeNowUTC;
            Screen.Improved(Improvement.Star);
        });
    }
}
