using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Arrows lead to foes beyond the picture. Whoever stands in a queue or a band joins the fight once he is woken, and has one as long as he is near.</summary>
public sealed class JoinedFoeTests : ServedGame
{
    private const int Queue = 611, TicketBooth = 151011, Bandstand = 151014;

    private static VarnoCharacter Hero => StageUpdate.GetMainPlayerVC()!;
    private static int Arrows => Scenes.FindAll<FoeHint>().Count(arrow => arrow.IsWorking);

    /// <summary>To a floor, a little above it.</summary>
    private static void Put(float x, float y)
    {
        Hero.vLastMovePt = new(x, y, 0);
        Hero.Controller.SetLogicPosition(new(Hero.vLastMovePt));
        Frames(90);
    }

    /// <summary>All this is before the first fight of the stage. Two or three of them are out of the picture then.</summary>
    [Theory]
    [InlineData(Queue, 26.5f, 39, 80, 2)]
    [InlineData(TicketBooth, 35.5f, 25, 3, 2)]
    [InlineData(Bandstand, 15.5f, 9, 50, 3)]
    public void An_arrow_leads_to_whoever_has_joined_by_himself_and_none_to_those_left_behind(int stage, float wakes, float near, float far, int joined)
    {
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[stage];
        if (row.n_RANK > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Hero.MaxHp = Hero.Hp = 1_000_000;
        float floor = Hero.Transform.Position.Y + 0.5f;
        Assert.Equal(0, Arrows);
        Put(wakes, floor);
        Frames(300);
        Put(near, floor);
        Assert.Equal(joined, Arrows);
        Put(far, floor);
        Assert.Equal(0, Arrows);
    }

    /// <summary>A Warden who flies off is looked for from below, all along the upper edge.</summary>
    [Fact]
    public void The_arrow_to_whoever_is_above_the_picture_lies_beside_the_sign_to_fight()
    {
        const int huff = 11721;
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[huff];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(row, Servers));
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        EnemyControllerBase? warden = null;
        Until(() =>
        {
            tourist.Go(1000);
            return (warden = Fight.Now.Foes.Find(static foe => foe.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy) is not null;
        }, 60);
        Rect sign = UiInput.BoxOf(Scenes.FindAll<FightSign>().Single());
        for (float x = 0; x < 20; x++)
        {
            Vector3 eye = VarnoSceneManager.Instance.MainCamera!.Transform.Position;
            warden!.Controller.SetLogicPosition(new(new Vector3(eye.X + x, eye.Y + 12, 0)));
            Frames(1);
            Assert.False(sign.Meets(UiInput.BoxOf(Scenes.FindAll<FoeHint>().Single(static arrow => arrow.IsWorking))), $"{x} to the right");
        }
    }
}
