namespace Varno.Game.Tests;

/// <summary>Energy that somebody gives comes on top of what has come back by itself, limit or not.</summary>
public sealed class EnergyTests : ServedGame
{
    [Fact]
    public void Nothing_of_it_is_lost()
    {
        Start();
        Login();
        Ask<string>(done => Net.StageStartReq(121, "", 0, done));
        int full = PlayerHelper.Instance.GetStaminaLimit();
        Assert.True(Me.ActionPoint < full);
        WallClock.Set(WallClock.UtcNow.AddHours(8));
        Give(RewardType.Item, VarnoConst.ITEMID_AP, VarnoConst.MAX_AP);
        Assert.Equal(full + VarnoConst.MAX_AP, PlayerHelper.Instance.GetStamina());
        Give(RewardType.Item, VarnoConst.ITEMID_EVENTAP, 50);
        Assert.Equal(VarnoConst.EP_MAX + 50, PlayerHelper.Instance.GetEventStamina());
    }
}
