using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What Wardens can only do in a room as they have it.</summary>
public sealed class WardenRoomTests : WardenStageFixture
{
    private const int Road = 10371, Gorm = 10281, Sisk = 10301, Vitt = 10561, Rond = 10661, YsaSeaSalt = 10631, LastCandle = 10841, Rutil = 10911, VermilOverfired = 10961, PlainUla = 10151, Dubb = 10721, Galena = 10891, Level = 40;

    private void Watch(int stage, Func<bool> done, float within)
    {
        Begin(Level);
        Meet(Data.STAGE_TABLE_DICT[stage]);
        Hero.MaxHp = Hero.Hp = Strong;
        Until(done, within);
    }

    [Fact]
    public void Thorns_grow_wherever_sea_salt_meets_a_wall() =>
        Watch(YsaSeaSalt, static () => Scenes.FindAll<SaltThorn>().Count(static thorn => thorn.InGame) > 2, 90);

    [Fact]
    public void Water_runs_up_the_walls() =>
        Watch(Sisk, static () => Fight.Now.Bullets.Exists(static jet => jet is BasicBullet { Direction.Y: > 0.9f, Transform.Position.Y: var y } && y > Scenes.FindAll<Bosses.Sisk>().First().Transform.Position.Y + 3), 90);

    [Fact]
    public void Rings_come_back_along_the_floor() =>
        Watch(Rond, () => Fight.Now.Bullets.Exists(ring => ring is RondRing && ring.Transform.Position.Y < Hero.Transform.Position.Y + 1.5f), 90);

    [Fact]
    public void Soap_comes_back_from_the_walls_and_bursts_under_the_ceiling() =>
        Watch(Gorm, () => Fight.Now.Bullets.Count(foam => foam is { bIsEnd: false, Direction.Y: < -0.5f } && foam.Transform.Position.Y > Hero.Transform.Position.Y + 6) >= 4, 90);

    /// <summary>Its ends stop only fighters.</summary>
    [Fact]
    public void Balls_of_water_turn_at_the_ends_of_the_room()
    {
        Watch(PlainUla, () => Warden is PhasedEnemy ula && ula.Is(Ula.MainStatus.Idle), 60);
        Arena room = Arena.Picture;
        // Above her, where no ball ends on him.
        VInt3 place = Hero.Controller.LogicPosition + new VInt3(0, 6000, 0);
        int turned = 0;
        Until(() =>
        {
            Hero.Controller.SetLogicPosition(place);
            foreach (UlaWaterBullet ball in Fight.Now.Bullets.OfType<UlaWaterBullet>().Where(static ball => !ball.bIsEnd))
            {
                Assert.InRange(ball.Transform.Position.X, room.Min.X, room.Max.X);
                if (ball.Transform.Position.X < room.Min.X + 1 || ball.Transform.Position.X > room.Max.X - 1) turned++;
            }
            return turned > 20;
        }, 120);
    }

    [Fact]
    public void Nobody_climbs_over_Vitts_doors()
    {
        Watch(Vitt, () => Warden is PhasedEnemy vitt && vitt.Is(Bosses.Vitt.MainStatus.Idle), 60);
        float floor = Hero.Transform.Position.Y, highest = floor;
        Warden.UpdateStatus((int)Bosses.Vitt.MainStatus.Wall, "", null);
        Keyboard.Feed("Left", true);
        for (int frame = 0; frame < 60 * 12; frame++)
        {
            Keyboard.Feed("S", frame % 20 < 12);
            Frames();
            highest = MathF.Max(highest, Hero.Transform.Position.Y);
        }
        Assert.InRange(highest, floor + 1, floor + 4);
    }

    /// <summary>A Carter stands before Pell's counter, and one may run past him.</summary>
    [Fact]
    public void Nobody_shoots_into_a_Wardens_room_from_outside()
    {
        const int counter = 631, rest = 3;
        Begin(Level);
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[counter], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        var guide = new Tourist(Assets);
        hero.vLastMovePt = Fight.Now.Events.OfType<EnemyEventPoint>().Single(static fight => fight.Data.nEndEventID == 17).Data.SpawnPoints[0] - 5 * Vector3.UnitX;
        hero.Controller.SetLogicPosition(new(hero.vLastMovePt));
        Until(() => guide.Go(float.MaxValue) || Fight.Now.Foes.Exists(static foe => foe.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true }), 30);
        LetGo();
        Carter carter = Scenes.FindAll<Carter>().Single(static one => one is { InGame: true, Hp: > 0 });
        double begins = GameTime.Now;
        Until(() =>
        {
            hero.Hp = hero.MaxHp;
            hero.Controller.SetLogicPosition(new(new Vector3(Arena.Picture.Min.X + 1.5f, hero.vLastMovePt.Y, 0)));
            Assert.False(GameTime.Now - begins > rest && carter.CheckActStatus((int)Carter.MainStatus.Idle, 5), "he still shoots");
            return GameTime.Now - begins > 4 * rest;
        }, 60);
    }

    [Fact]
    public void Karbo_flies_below_the_floor_and_comes_back()
    {
        float lowest = 0;
        Watch(LastCandle, () => Warden is PhasedEnemy karbo && karbo.Is(KarboLastCandle.MainStatus.Idle), 60);
        Warden.UpdateStatus((int)KarboLastCandle.MainStatus.WildFlight, "", null);
        Until(() =>
        {
            lowest = MathF.Min(lowest, Warden.Transform.Position.Y - Hero.Transform.Position.Y);
            return ((PhasedEnemy)Warden).Is(KarboLastCandle.MainStatus.Idle);
        }, 20);
        Assert.True(lowest < -2 && Warden.Hp > 0, $"he came down to {lowest:0.0}, and has {Warden.Hp}");
    }

    /// <summary>A cut that misses, three throws, and somebody high above.</summary>
    [Theory]
    [InlineData(LastCandle, (int)KarboLastCandle.MainStatus.WildFlight)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill4)]
    [InlineData(VermilOverfired, (int)CastOfVermil.MainStatus.Skill2, 25, 9)]
    public void What_waits_for_its_occasion_comes_with_it(int stage, int move, float x = 0, float y = 0)
    {
        var tourist = new Tourist(Assets) { IsMortal = true };
        Watch(stage, () =>
        {
            if (y == 0) tourist.Go(float.MaxValue);
            else if (Hero.Transform.Position.Y < y) Hero.Controller.SetLogicPosition(new(new Vector3(x, y, 0)));
            (Hero.Hp, Warden.Hp) = (Strong, Warden.MaxHp);
            return Moves.Now(Warden) == move && (y == 0 || Hero.Motion.Stands);
        }, 60);
    }

    /// <summary>So each move comes from both sides, also after one that has dropped on somebody in the middle.</summary>
    [Fact]
    public void Dubb_and_his_second_end_at_both_ends()
    {
        Watch(Dubb, () => Moves.Now(Warden) == (int)Bosses.Dubb.MainStatus.Idle, 60);
        Arena room = BossController.RoomAround(Warden);
        Warden.UpdateStatus((int)Bosses.Dubb.MainStatus.Skill1, "", null);
        DubbSecond? second = null;
        Until(() => (second = Scenes.FindAll<DubbSecond>().FirstOrDefault(static one => one is { InGame: true, Hp: > 0 })) is not null, 10);
        foreach (Dubb.MainStatus move in (Dubb.MainStatus[])[Bosses.Dubb.MainStatus.Idle, Bosses.Dubb.MainStatus.Skill2, Bosses.Dubb.MainStatus.Skill3, Bosses.Dubb.MainStatus.Skill4])
        {
            if (move != Bosses.Dubb.MainStatus.Idle) Warden.UpdateStatus((int)move, "", null);
            Until(() =>
            {
                if (!Hero.IsStun) Hero.Controller.SetLogicPosition(new(new Vector3(room.Center.X, room.Min.Y, 0)));
                bool rests = Moves.Now(Warden) == (int)Bosses.Dubb.MainStatus.Idle;
                StageUpdate.bIsHost = !rests;
                return rests && second!.Is(Bosses.Dubb.MainStatus.Idle);
            }, 60);
            second!.Obey();
            (float first, float other) = (Warden.Transform.Position.X, second.Transform.Position.X);
            Assert.True(MathF.Abs(first - other) > room.Width - 4, $"after {move} they are at {first:0.0} and {other:0.0}");
        }
    }

    /// <summary>She hangs in the middle, and comes down at a wall.</summary>
    [Fact]
    public void Galenas_copy_hurts_nobody_whom_it_passes_on_its_way_to_the_wall()
    {
        Watch(Galena, () => Moves.Now(Warden) == (int)CastOfGalena.MainStatus.Idle, 60);
        foreach (int side in (int[])[-1, 1])
        {
            Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(1000 * (BossController.RoomAround(Warden).Center.X - 8 * side)) });
            Warden.UpdateStatus((int)CastOfGalena.MainStatus.Skill2, "", null);
            StageUpdate.bIsHost = false;
            bool hangs = false;
            Until(() =>
            {
                hangs |= Warden.Motion.IgnoreGravity;
                foreach (BasicBullet shot in Fight.Now.Bullets.OfType<BasicBullet>().ToArray()) shot.BackToPool();
                return hangs && !Warden.Motion.IgnoreGravity;
            }, 10);
            Hero.Hp = Strong;
            Until(() =>
            {
                if (Moves.Now(Warden) != 0) Hero.Controller.SetLogicPosition(Warden.Controller.LogicPosition);
                Assert.Equal(Strong, Hero.Hp);
                return Moves.Now(Warden) == 0;
            }, 10);
        }
    }

    [Fact]
    public void Mott_on_duty_comes_to_the_end_of_his_road()
    {
        Begin(Level);
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Road], Servers));
        Until(() => Scenes.FindAll<MottOnDuty>().Any(static mott => mott.InGame), 60);
        MottOnDuty mott = Scenes.FindAll<MottOnDuty>().First();
        float begins = mott.Transform.Position.X;
        Until(() => mott.Transform.Position.X > begins + 95, 60);
        Assert.False(BattleInfoUI.Instance!.Transform.FindDeep("battle")!.SceneObject.IsOn, "nobody can fight him");
    }
}
