using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Guild;

namespace Varno.Content.Tests;

/// <summary>What burns in the guild's chimney is felt in a fight.</summary>
public sealed class GuildFireTests : ServedGame
{
    private const int Stage = 111, Chalk = 23, Slate = 33, Crumbs = 61;

    private VarnoCharacter Fight()
    {
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        return hero;
    }

    [Fact]
    public void Chalk_and_the_best_slate_give_health_and_crumbs_another_moonstrike()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Give(RewardType.Item, 410001, 100);
        Ask(new FSUnlockReq { TableDataID = Tables.GetFinalStrikeTable(1, 1)!.n_ID });
        Ask(new FSSetupReq { WieldPart = 1, FinalStrikeID = 1 });
        GuildSystem.Instance.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => GuildSystem.Instance.HasGuild);
        VarnoCharacter plain = Fight();
        DateTime end = WallClock.UtcNow.AddDays(1);
        PowerTowerSystem.Instance.PowerPillarInfoDataListCache.AddRange(new[] { Chalk, Slate, Crumbs }.Select((ore, i) => new PowerPillarInfoData(new PowerPillarState { PillarID = i + 1, OreID = ore, ExpireTime = end })));
        VarnoCharacter warm = Fight();
        Assert.InRange(warm.MaxHp, plain.MaxHp * 1.23f, plain.MaxHp * 1.25f);
        Assert.Equal((1, 2, 0), (plain.PlayerFSkills[0].MagazineRemainMax, warm.PlayerFSkills[0].MagazineRemainMax, warm.PlayerFSkills[1].MagazineRemainMax));
    }
}
