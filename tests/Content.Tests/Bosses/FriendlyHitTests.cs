using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>What a friend's shots do to a Warden is worked out in the friend's game. Here his shell and his parts feel them as well.</summary>
public class FriendlyHitTests : WardenFixture
{
    private const int Onni = 8721, Arto = 3911, Vitt = 6921, MovedHouse = 6961, Rull = 9331;

    private static void Tell(StageObjBase who, int damage, int lost = 0, int part = 0) =>
        who.RunDmgStack(new() { sPlayerID = who.sNetSerialID, sShotPlayerID = "friend", nDmg = damage, nSubPartID = part, nHP = who.Hp, nEndHP = who.Hp - lost, nDmgHP = who.DmgHp + lost, nHealHP = who.HealHp });

    [Theory]
    [InlineData(Onni)]
    [InlineData(Arto)]
    public void A_shell_that_a_friend_has_broken_saves_nobody(int id)
    {
        PhasedEnemy boss = Comes(id);
        int whole = boss.Hp;
        boss.Hurt(new() { dmg = 10 });
        Assert.Equal(whole, boss.Hp);
        Tell(boss, 2 * boss.MaxHp);
        boss.Hurt(new() { dmg = 10 });
        Assert.Equal(whole - 10, boss.Hp);
    }

    [Fact]
    public void A_plate_that_a_friend_has_broken_is_gone()
    {
        PhasedEnemy vitt = Comes(Vitt);
        int plate = vitt.PartHp![0];
        Tell(vitt, 2 * plate, plate, part: 1);
        Assert.Equal((0, vitt.MaxHp - plate), (vitt.PartHp[0], vitt.Hp));
    }

    [Fact]
    public void Vitt_suffers_with_a_cup_that_a_friend_has_hit()
    {
        PhasedEnemy vitt = Comes(MovedHouse);
        VittCup? cup = null;
        Until(() => (cup = Scenes.FindAll<VittCup>().FirstOrDefault(static one => one.InGame)) is not null, 60);
        Tell(cup!, 50, 50);
        Assert.Equal(vitt.MaxHp - 50, vitt.Hp);
    }

    [Fact]
    public void Rull_jumps_when_a_friend_hits_him_as_he_rolls()
    {
        var rull = (RullAlone)Comes(Rull);
        Until(() => rull.Is(RullAlone.MainStatus.Run), 60);
        float from = rull.Transform.Position.X;
        Until(() => MathF.Abs(rull.Transform.Position.X - from) > 1, 5);
        Tell(rull, 10, 10);
        Until(() => rull.Is(RullAlone.MainStatus.Jump), 1);
    }
}
