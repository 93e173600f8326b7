using Varno.Game.Heroes;
using Varno.Screens.Heroes;

namespace Varno.Screens.Tests;

public class HeroPageTests : ScreenFixture
{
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
        Until(() =>
        {
            page.OnClickCloseBtn();
            return !EngineObject.Exists(page);
        });
        Until(() => !heroes.IsUpgradeChecking());
        Assert.DoesNotContain(marked, heroes.IsCharacterUpgradeAvailable);
    }
}
