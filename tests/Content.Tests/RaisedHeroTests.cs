using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What a hero is given at home is there in the next fight.</summary>
public sealed class RaisedHeroTests : ServedGame
{
    private const int First = 121, Vermil = 1, Level = 25;

    private VarnoCharacter Fight()
    {
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[First];
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        return StageUpdate.GetMainPlayerVC()!;
    }

    [Fact]
    public void A_raised_hero_fights_better_in_the_next_stage()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        VarnoCharacter before = Fight();
        (int health, int skill, int change) = (before.MaxHp, before.PlayerSkills[0].SkillLV, before.PlayerSkills[0].EnhanceEXIndex);
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);

        foreach ((int item, int amount) in new[] { (1, 500_000), (6, 5000), (410001, 100) }) Give(RewardType.Item, item, amount);
        Ask(new CharacterUpgradeSkillReq { CharacterId = Vermil, SkillSlot = 1, TargetSkillLevel = 9 });
        Ask(new CharacterUpgradeStarReq { CharacterId = Vermil, UpgradeId = Tables.GetStarTable(StarTableType.Character, Vermil, 0)!.n_ID });
        Ask(new CharacterSetEnhanceSkillReq { CharacterId = Vermil, SkillSlot = 1, EnhanceSlot = 1 });
        Ask(new FSUnlockReq { TableDataID = Tables.GetFinalStrikeTable(1, 1)!.n_ID });
        VarnoCharacter after = Fight();
        Assert.Equal((1, 0), (skill, change));
        Assert.Equal((9, 1), (after.PlayerSkills[0].SkillLV, after.PlayerSkills[0].EnhanceEXIndex));
        Assert.True(after.MaxHp > health, $"{after.MaxHp} is no more than {health}");
    }
}
