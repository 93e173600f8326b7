using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What festivals have that no other stage has.</summary>
public sealed class FestivalStageTests : ServedGame
{
    [Fact]
    public void Whoever_the_press_flattens_brings_his_points()
    {
        const int scrapYard = 150211;
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[scrapYard];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        hero.Controller.SetLogicPosition(new(new Vector3(22.5f, 3, 0)));
        Until(() => Fight.Now.Foes.Exists(foe => foe.mEnemy is { InGame: true }), 20);
        // However it runs, the press finds it below.
        EnemyControllerBase crab = Fight.Now.Foes.Find(foe => foe.mEnemy is { InGame: true })!.mEnemy!;
        Until(() =>
        {
            if (crab.Hp > 0) crab.Controller.SetLogicPosition(new(new Vector3(20, 3, 0)));
            return crab.Hp < 1;
        }, 20);
        Assert.Equal(crab.EnemyData!.n_SCORE, BattleInfoUI.Instance!.nGetCampaignScore);
    }
}
