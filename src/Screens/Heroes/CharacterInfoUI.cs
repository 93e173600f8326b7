using Varno.Game.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>A hero, and the pages that tell about and improve it. Also shows heroes who haven't joined yet.</summary>
public sealed class CharacterInfoUI : ShowcaseUI, IHeroScreen
{
    private CharacterHelper.UpgradesFlag _better;
    private int _look;

    public CHARACTER_TABLE Row => Data.CHARACTER_TABLE_DICT[Shown];
    /// <summary>Null for a hero who hasn't joined.</summary>
    public CharacterInfo? Own => Net.dicCharacter.GetValueOrDefault(Shown) is { netInfo: not null } own ? own : null;
    public int Star => Own?.netInfo!.Star ?? 0;

    protected override int[] Sort() => [.. CharacterHelper.Instance.GetSortedCharacterList().Select(hero => hero.netInfo!.CharacterID)];

    public void Setup(int heroId, HeroPage page)
    {
        Begin(heroId, (int)page);
    }

    public void ShowHabits() => SceneObject.GetBelow<CharacterInfoSkill>()?.ShowHabits();

    protected override void Present(ShowcaseStand stand)
    {
        _better = CharacterHelper.Instance.Look(Shown);
        stand.Show(Tables.GetHeroName(Row.n_ID), Row.n_RARITY, Star);
        TryOn(Own?.netInfo!.Skin ?? 0);
    }

    protected override string? WhyClosed(int page) => (HeroPage)page switch
    {
        HeroPage.Skills => OpensAt(VarnoConst.OPENRANK_SKILL_LVUP), HeroPage.Stars => OpensAt(VarnoConst.OPENRANK_STARUP), HeroPage.Recipe => OpensAt(VarnoConst.DNA_LV_LIMIT), _ => null,
    };

    protected override bool IsWorthALook(int page) => (_better & (HeroPage)page switch
    {
        HeroPage.Skills => CharacterHelper.UpgradesFlag.SKILL, HeroPage.Stars => CharacterHelper.UpgradesFlag.STAR, HeroPage.Looks => CharacterHelper.UpgradesFlag.SKIN,
        HeroPage.Recipe => CharacterHelper.UpgradesFlag.DNA, _ => CharacterHelper.UpgradesFlag.NONE,
    }) != 0;

    protected internal override void ShowNeighbour(CommonIconBase icon, int id) => icon.SetupCharacter(CharacterHelper.RecordOf(id), id, Choose);

    /// <summary>Shows the hero in a look, worn or not; 0 is the one that it came with.</summary>
    internal void TryOn(int look)
    {
        _look = look == 0 ? ModelFigure.Plain : look;
        stand.Figure.Show(Shown, Row.n_INIT_WEAPON1, _look);
    }

    public void OnClick2DSwitch() => UI.Open(CharacterInfoPortrait.Id, view => view.Setup(Row, _look));

    /// <summary>Also finds out anew what else could be better, for all heroes, however soon the player leaves.</summary>
    protected internal override void Improved(Improvement kind = Improvement.Model, Component? part = null)
    {
        if (Exists(this)) UIManager.Instance.StartRoutine(CharacterHelper.Instance.CheckCharacterUpgradesCBByID(Shown, stand.RefreshStrip));
        base.Improved(kind, part);
    }
}
