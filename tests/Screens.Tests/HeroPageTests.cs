using Varno.Game.Heroes;
using Varno.Screens.Heroes;

namespace Varno.Screens.Tests;

public class HeroPageTests : ScreenFixture
{
    private static (SystemSE Cue, int Frame) Last => AudioManager.Instance.LastSystemSE;

    [Fact]
    public void Marks_go_with_what_they_were_for_however_soon_the_page_closes()
    {
        const int Vermil = 1;
        CharacterHelper heroes = CharacterHelper.Instance;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[9].n_TOTAL_RANKEXP);
        foreach (CHARACTER_TABLE row in Data.CHARACTER_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0).ToArray()) Give(RewardType.Character, row.n_ID);
        // The crystals would buy clothes, and what is at hand teaches one hero one thing.
        Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.ActionPoint });
        foreach ((int item, int amount) in Recipes.Materials(Data.MATERIAL_TABLE_DICT[HeroSkills.Passive(Data.CHARACTER_TABLE_DICT[Vermil], HeroSkills.FirstPassive).Price])) Give(RewardType.Item, item, amount - Player.GetItemValue(item));
        int[] marked = [.. Net.dicCharacter.Keys.Where(id => heroes.Look(id) != CharacterHelper.UpgradesFlag.NONE)];
        Assert.Equal(Net.dicCharacter.Count, marked.Length);

        CharacterInfoUI page = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Vermil, HeroPage.Skills));
        page.ShowHabits();
        page.SceneObject.GetBelow<CharacterInfoSkill>()!.OnClickEquipSkill();
        Until(() => Net.dicCharacter[Vermil].netSkillDic.Count > 2);
        Frames(2);
        Assert.True(heroes.IsUpgradeChecking());                // his neighbours keep theirs until it is their turn
        Assert.Contains(page.SceneObject.GetAllBelow<CommonIconBase>(), icon => icon.SceneObject.GetAllBelow<Image>().Any(mark => mark.SceneObject.Name == "imgRedDot"));
        Until(() =>
        {
            page.OnClickCloseBtn();
            return !EngineObject.Exists(page);
        });
        Until(() => !heroes.IsUpgradeChecking());
        Assert.DoesNotContain(marked, heroes.IsCharacterUpgradeAvailable);
    }

    [Fact]
    public void What_was_missing_counts_as_soon_as_the_player_comes_back_with_it()
    {
        const int Vermil = 1, Basalt = 3, Coppers = 1;
        Give(RewardType.Character, Basalt);
        Net.dicCharacter[Basalt].netDNAInfoDic[4] = new() { CharacterID = Basalt, SlotID = 4, SkillID = 30001 };
        Net.dicCharacter[Vermil].netDNALinkInfo = new() { CharacterID = Vermil, LinkedCharacterID = Basalt };
        DNALink lent = Open<DNALink>("UI_DNALink", ui => ui.Setup(Vermil));
        DNAUnlock line = Open<DNAUnlock>("UI_DNAUnlock", ui => ui.Setup(Data.DNA_TABLE_DICT.Values.First(row => row.n_CHARACTER == Vermil), Net.dicCharacter[Vermil]));
        CharacterInfoSkillQUp levels = Open<CharacterInfoSkillQUp>("UI_CharacterInfo_SkillQUp", ui => ui.Setup(Net.dicCharacter[Vermil].netSkillDic[CharacterSkillSlot.ActiveSkill1]));
        VarnoUIBase[] windows = [lent, line, levels];
        Assert.All(windows, window => Assert.False(window.SceneObject.GetBelow<CostRow>()!.IsEnough));

        VarnoUIBase elsewhere = Open<CharacterInfoSelect>("UI_CharacterInfo_Select", ui => ui.Setup());
        int[] needed = [Coppers, VarnoConst.ITEMID_PLAYER_EXP, VarnoConst.ITEMID_SKILL_POINT, VarnoConst.ITEMID_DNA_POINT, .. Recipes.Materials(Data.MATERIAL_TABLE_DICT[Data.DNA_TABLE_DICT.Values.First(row => row.n_CHARACTER == Vermil).n_COST_ID]).Select(part => part.Item)];
        foreach (int item in needed.Distinct()) Give(RewardType.Item, item, 50_000);
        elsewhere.OnClickCloseBtn();
        Gone(elsewhere);
        Assert.All(windows, window => Assert.True(window.SceneObject.GetBelow<CostRow>()!.IsEnough));
        Assert.True(Part<Button>(levels, "GoQuickSkillUp").Interactable);
    }

    /// <summary>The list may leave out whoever the player comes to see, as from the Shelf.</summary>
    [Fact]
    public void The_others_are_a_press_away_whoever_is_on_show()
    {
        const int Vermil = 1, Basalt = 3;
        CharacterHelper.Instance.SortCharacterList(CharacterHelper.SortType.RARITY, CharacterHelper.SortStatus.OBTAINED, descend: true, save: true);
        CharacterInfoUI page = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Basalt, HeroPage.About));
        Assert.Equal([Basalt, Vermil], page.Neighbours);
    }

    [Fact]
    public void A_star_is_lit_when_the_hero_has_shone_and_only_then_the_page_tells()
    {
        const int Vermil = 1, Coppers = 1;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Give(RewardType.Item, Coppers, 100_000);
        foreach ((int item, int amount) in Recipes.Materials(Data.MATERIAL_TABLE_DICT[Tables.GetStarTable(StarTableType.Character, Vermil, 0)!.n_MATERIAL])) Give(RewardType.Item, item, amount);
        CharacterInfoUI page = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Vermil, HeroPage.Stars));
        page.SceneObject.GetBelow<CharacterInfoUpgrade>()!.OnClickUpgradeStarBtn();
        Until(() => Last.Cue == SystemSE.UPGRADE);
        int shone = Last.Frame;
        Assert.Equal(1, Net.dicCharacter[Vermil].netInfo!.Star);
        Until(() => Last.Cue == SystemSE.STAR);
        Assert.InRange(Last.Frame - shone, 20, 30);
        Until(() => !page.IsLock);
    }
}
