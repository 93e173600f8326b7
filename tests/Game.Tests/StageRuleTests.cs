using Varno.Game.Stages;

namespace Varno.Game.Tests;

public class StageRuleTests : Workshop
{
    private static StageHelper Stages => StageHelper.Instance;

    private static STAGE_TABLE Stage(int id, StageType type = StageType.Scenario, int main = 1, int plays = -1) =>
        Data.STAGE_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = (int)type, n_MAIN = main, n_PLAY_COUNT = plays, s_PRE = "null" };

    private static void Cleared(int id, int times) => Net.dicStage[id] = new() { netStageInfo = new() { StageID = id, ClearCount = times } };

    private static StageHelper.StageJoinCondition Obstacle(STAGE_TABLE? stage, int count = 1)
    {
        bool ok = Stages.IsStageConditionOK(stage, out StageHelper.StageJoinCondition condition, count);
        Assert.Equal(stage is not null && condition == StageHelper.StageJoinCondition.NONE, ok);
        return condition;
    }

    [Fact]
    public void The_first_obstacle_is_told()
    {
        (Player.ActionPoint, Player.EventActionPoint) = (10, 5);
        STAGE_TABLE stage = Stage(2, plays: 2);
        (stage.n_RANK, stage.s_PRE, stage.n_AP, stage.s_BEGIN_TIME, stage.s_END_TIME) = (7, "1", 4, "2001-01-01 00:00:00", "2001-01-02 00:00:00");
        Cleared(2, 2);
        Assert.Equal(StageHelper.StageJoinCondition.RANK, Obstacle(stage));
        stage.n_RANK = 6;
        Assert.Equal(StageHelper.StageJoinCondition.PRE, Obstacle(stage));
        Cleared(1, 1);
        Assert.Equal(StageHelper.StageJoinCondition.COUNT, Obstacle(stage));
        Cleared(2, 1);
        Assert.Equal(StageHelper.StageJoinCondition.AP, Obstacle(stage, 3));
        Assert.Equal(StageHelper.StageJoinCondition.TIME, Obstacle(stage, 2));
        stage.s_END_TIME = "";
        Assert.Equal(StageHelper.StageJoinCondition.NONE, Obstacle(stage, 2));
        stage.n_TYPE = (int)StageType.Event;
        Assert.Equal(StageHelper.StageJoinCondition.AP, Obstacle(stage, 2));
        stage.n_TYPE = (int)StageType.BossRush;
        Assert.Equal(StageHelper.StageJoinCondition.NONE, Obstacle(stage, 99));
        Obstacle(null);
    }

    [Fact]
    public void The_stages_of_an_activity_share_their_plays()
    {
        STAGE_TABLE first = Stage(1, StageType.Activity, 9, 3), second = Stage(2, StageType.Activity, 9, 3), boss = Stage(3, StageType.BossChallenge, 9, 3);
        Cleared(1, 2);
        Assert.Equal((1, 1, 0, 0), (Left(first), Left(second), Left(boss), Left(Stage(4))));
        Cleared(1, 3);
        Assert.Equal((StageHelper.StageJoinCondition.COUNT, StageHelper.StageJoinCondition.NONE), (Obstacle(second), Obstacle(boss)));
        Cleared(3, 1);
        Assert.Equal((0, 2), (Left(second), Left(boss)));

        static int Left(STAGE_TABLE stage) => Stages.GetAvailableChallengeCount(stage);
    }

    [Fact]
    public void A_rule_decides_hero_weapons_and_values()
    {
        (Player.StandbyChara, Player.MainWeaponID, Player.MainWeaponFSID) = (3, 5, -1);
        OwnHero(3).netSkillDic[CharacterSkillSlot.ActiveSkill1] = new() { CharacterID = 3, Level = 4 };
        OwnHero(8).netInfo!.Skin = 81;
        OwnWeapon(5, chip: 60);
        StageHelper.StageCharacterStruct own = Stages.GetStageCharacterStruct();
        Assert.Equal((3, 5, 60, 0, 0), (own.StandbyChara, own.MainWeaponID, own.MainWeaponChipID, own.MainWeaponFSID, own.Skin));
        Assert.Equal(4, Assert.Single(own.listNetCharacterSkillInfos).Level);

        Data.STAGE_RULE_TABLE_DICT[1] = new() { n_ID = 1, n_CHARACTER = 8, n_MAIN_WEAPON = 6, n_MAIN_DISC = 61, n_SUB_FS = 1, n_HP = 500, n_ATK = -1 };
        Assert.Equal((70, true), (Stages.StatusCorrection(70, StageHelper.STAGE_RULE_STATUS.HP), Stages.StageRuleFS(0)));
        Stages.nLastStageRuleID = Stages.nLastStageRuleID_Status = 1;
        StageHelper.StageCharacterStruct forced = Stages.GetStageCharacterStruct();
        Assert.Equal((8, 6, 61, 81), (forced.StandbyChara, forced.MainWeaponID, forced.MainWeaponChipID, forced.Skin));
        Assert.Empty(forced.listNetCharacterSkillInfos);
        StageHelper.STAGE_RULE_STATUS[] kinds = [StageHelper.STAGE_RULE_STATUS.HP, StageHelper.STAGE_RULE_STATUS.ATK, StageHelper.STAGE_RULE_STATUS.SKILL_LV];
        Assert.Equal([500, 70, 0], kinds.Select(kind => Stages.StatusCorrection(70, kind)));
        Assert.Equal([false, true, true], new[] { 0, 1, 2 }.Select(Stages.StageRuleFS));
    }

    [Fact]
    public void Star_conditions_are_told_in_words()
    {
        VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT["STAGE_CLEAR_VALUE_2"] = new() { w_KEY = "STAGE_CLEAR_VALUE_2", w_ENG = "Within {0}" };
        VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT["STAGE_CLEAR_VALUE_4"] = new() { w_KEY = "STAGE_CLEAR_VALUE_4", w_ENG = "Beaten {0} times" };
        VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT["STAGE_CLEAR_UNBEATEN"] = new() { w_KEY = "STAGE_CLEAR_UNBEATEN", w_ENG = "Never beaten" };
        LocalizationManager.Instance.LoadVarnoTextTable();
        STAGE_TABLE stage = Stage(1);
        (stage.n_CLEAR1, stage.n_CLEAR_VALUE1, stage.n_CLEAR2, stage.n_CLEAR_VALUE2, stage.n_CLEAR3) = (2, 180, 4, 2, 99);
        // Whoever has come in twice was beaten once.
        Assert.Equal(["Within 3:00", "Beaten 1 times", ""], Stages.GetStageClearMsg(stage));
        stage.n_CLEAR_VALUE2 = 1;
        Assert.Equal("Never beaten", Stages.GetStageClearMsg(stage)[1]);
        Assert.Equal([7, 0, 2], new[] { 0x7F, 0x80, 5 }.Select(Stages.GetStarAmount));
        Assert.Equal([0, 1, 2, 3], new[] { 0, 0b100, 0b010, 0b101 }.Select(stars => StageHelper.RankOf(stage, stars)));
        // Everybody who wins has met this one.
        stage.n_CLEAR1 = (int)StarGoal.GetsThere;
        Assert.Equal([1, 2, 3], new[] { 0b001, 0b101, 0b111 }.Select(stars => StageHelper.RankOf(stage, stars)));
    }
}
