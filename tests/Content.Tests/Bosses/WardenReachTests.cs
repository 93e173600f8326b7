using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Wherever somebody stands, Wardens know how to go on, and whom they mean is reached.</summary>
public class WardenReachTests : WardenFixture
{
    private const int Hupp = 5941, Sisk = 2961, Fyr = 2921, Harl = 2931, WashDay = 2942, OilyUla = 2915, Trig = 1942, Pell = 6931, Sorr = 9351, Dubb = 9361, Tobb = 9411, Poss = 8731, Klapp = 8741, Vesk = 8821, Huff = 8601, Besk = 9341, Kluk = 3931, Dozz = 9391, Ysa = 5901, Coarse = 5951, Stipp = 8751, LastCandle = 7931, SnidLight = 9321;
    /// <summary>The picture ends 6 units above the floor: whoever hangs in the air must stay below that.</summary>
    private const float InSight = 3, Roof = 6.5f;

    [Theory]
    [InlineData(Sorr, (int)Bosses.Sorr.MainStatus.Jump, 10, Roof)]
    [InlineData(Dubb, (int)Bosses.Dubb.MainStatus.Skill2, 25, Roof)]
    [InlineData(Tobb, (int)Bosses.Tobb.MainStatus.Skill0, 1, InSight)]
    [InlineData(Hupp, (int)Bosses.Hupp.MainStatus.Skill_Jump, 1, InSight)]
    [InlineData(Sisk, (int)Bosses.Sisk.MainStatus.Skill2, 1, InSight)]
    public void A_leap_leads_somewhere(int id, int move, float least, float highest)
    {
        PhasedEnemy boss = Begins(id, move, 4);
        (float left, float right, float top) = (99, -99, 0);
        Until(() =>
        {
            Vector3 at = boss.Transform.Position;
            (left, right, top) = (MathF.Min(left, at.X), MathF.Max(right, at.X), MathF.Max(top, at.Y));
            return top > 1 && boss.Is(Bosses.Dubb.MainStatus.Idle);
        }, 20);
        Assert.True(right - left >= least && top <= highest, $"it led over {right - left:0.0} units, and {top:0.0} up");
    }

    [Theory]
    [InlineData(Trig, (int)Bosses.Trig.MainStatus.SuperJump)]
    [InlineData(Trig, (int)Bosses.Trig.MainStatus.Run)]
    [InlineData(Pell, (int)Bosses.Pell.MainStatus.Skill0)]
    [InlineData(Pell, (int)Bosses.Pell.MainStatus.Skill2)]
    public void Whoever_stands_inside_somebody_or_in_the_corner_holds_nobody_up(int id, int move)
    {
        PhasedEnemy boss = Comes(id);
        Begins(boss, move);
        double since = GameTime.Now;
        Until(() => { Stand(id == Pell ? -13.7f : boss.Transform.Position.X); return GameTime.Now - since > 1 && boss.Is(Bosses.Trig.MainStatus.Idle); }, 30);
    }

    /// <summary>Fyr sees everybody, and what flies or runs comes at the height of whoever it is for.</summary>
    [Theory]
    [InlineData(Fyr, (int)Bosses.Fyr.MainStatus.Skill1, 11, 0)]
    [InlineData(Huff, (int)Bosses.Huff.MainStatus.SkillDash, 8, 2)]
    [InlineData(Vesk, (int)Bosses.Vesk.MainStatus.Skill1, 8, 2)]
    [InlineData(Sorr, (int)Bosses.Sorr.MainStatus.Skill2, -9, 2)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Body_Strafe, -13.5f, 0)]
    [InlineData(LastCandle, (int)KarboLastCandle.MainStatus.ToMiddle, -13.5f, 0)]
    [InlineData(SnidLight, (int)SnidInTheLight.MainStatus.Skill5, 0, 0)]
    public void Neither_the_far_end_nor_a_ledge_is_safe(int id, int move, float x, float ledge)
    {
        if (ledge > 0) Block(x, ledge - 0.25f, 5, 0.5f, "SemiBlock");
        PhasedEnemy boss = Comes(id);
        Stand(x, ledge);
        Frames(10);
        if (id == Fyr)
        {
            Begins(boss, (int)Bosses.Fyr.MainStatus.Skill3);
            Until(() => boss.Is(Bosses.Fyr.MainStatus.Idle), 20);
        }
        Begins(boss, move);
        Assert.True(Hurts(12));
    }

    [Fact]
    public void Ysas_salt_reaches_whoever_looks_down_on_her()
    {
        Block(8, 1.75f, 5, 0.5f, "SemiBlock");
        PhasedEnemy ysa = Comes(Ysa);
        Stand(8, 2);
        Frames(10);
        Begins(ysa, (int)Bosses.Ysa.MainStatus.Shoot);
        Assert.True(Hurts(5));
    }

    [Theory]
    [InlineData(Ysa)]
    [InlineData(Coarse)]
    public void Whoever_stays_on_a_ledge_is_never_spat_at_twice_in_a_row(int id)
    {
        Block(8, 1.75f, 5, 0.5f, "SemiBlock");
        PhasedEnemy ysa = Comes(id);
        List<int> moves = [0];
        for (int i = 0, last = 0; i < 5400; i++, last = Moves.Now(ysa))
        {
            if (_hero.Transform.Position is not { X: > 6 and < 10, Y: > 1.9f }) Stand(8, 2);
            Frames();
            if (Moves.Now(ysa) is > 0 and var now && now != last) moves.Add(now);
        }
        const int spits = (int)Bosses.Ysa.MainStatus.Shoot;
        Assert.True(moves.Count(static move => move == spits) > 2 && !moves.Zip(moves.Skip(1)).Contains((spits, spits)), string.Join(' ', moves));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(7)]
    [InlineData(9)]
    public void Gloves_that_Poss_sends_meet_whoever_they_are_for(float away)
    {
        Begins(Poss, (int)Bosses.Poss.MainStatus.Skill3, away);
        Assert.True(Hurts(8));
    }

    [Fact]
    public void Poss_leaps_back_through_whoever_stands_behind_him()
    {
        PhasedEnemy poss = Begins(Poss, (int)Bosses.Poss.MainStatus.Skill4, 5);
        Until(() => poss.Is(Bosses.Poss.MainStatus.Idle), 10);
        Stand(poss.Transform.Position.X - (int)poss.direction * 3);
        Begins(poss, (int)Bosses.Poss.MainStatus.Skill2);
        Assert.True(Hurts(6));
    }

    [Fact]
    public void Whom_a_glove_holds_Klapp_sends_against_the_wall()
    {
        PhasedEnemy klapp = Comes(Klapp);
        Until(() => Scenes.FindAll<KlappGlove>().Any(static glove => glove.InGame), 30);
        Until(() => _hero.IsStun, 90);
        Until(() => !_hero.IsStun, 10);
        Assert.InRange(MathF.Abs(_hero.Transform.Position.X), 12.5f, 15);
        Assert.True(Hurts(0.5f), "he felt no wall");
        Assert.True(klapp.InGame);
    }

    /// <summary>For somebody else one may have gone alone.</summary>
    [Fact]
    public void Klapp_never_has_a_third_glove()
    {
        Comes(Klapp);
        Until(() => Out().Length == 2, 30);
        KlappGlove[] first = Out();
        first[0].BackToPool();
        Until(() => Out().Length > 1, 30);
        Assert.Equal(2, Out().Length);

        static KlappGlove[] Out() => [.. Scenes.FindAll<KlappGlove>().Where(static glove => glove.InGame)];
    }

    [Fact]
    public void Harls_bucket_reaches_as_far_the_second_time()
    {
        PhasedEnemy harl = Comes(Harl);
        for (int i = 0; i < 2; i++)
        {
            Until(() =>
            {
                if (harl.Is(Bosses.Harl.MainStatus.Idle)) Stand(harl.Transform.Position.X + (harl.Transform.Position.X < 0 ? 8.5f : -8.5f));
                return _hero.IsStun;
            }, 90);
            Until(() => !_hero.IsStun, 20);
        }
    }

    [Fact]
    public void Lamp_oil_that_meets_nobody_splashes_into_two_puddles_and_burns()
    {
        const string foeBursts = "FX_MOB_EXPLODE0";
        Comes(OilyUla);
        StageResManager.LoadFx(foeBursts, 2);
        (int most, int frame) = (0, 0);
        Until(() =>
        {
            Assert.DoesNotContain(Scenes.FindAll<FxBase>(), static fx => !fx.IsEnd && fx.itemName == foeBursts);
            Stand(frame++ / 40 % 2 == 0 ? -6 : 3);
            OilPuddle[] puddles = [.. Scenes.FindAll<OilPuddle>().Where(static puddle => puddle.InGame)];
            most = Math.Max(most, puddles.Length);
            return puddles.Count(static puddle => puddle.Is(OilPuddle.MainStatus.Burns)) == 2;
        }, 60);
        Assert.Equal(2, most);
    }

    [Fact]
    public void Besks_cutlery_follows_its_orders_and_leaves_quietly()
    {
        PhasedEnemy besk = Comes(Besk);
        Until(() => Scenes.FindAll<Snid>().Any(static snid => snid.InGame), 10);
        Snid snid = Scenes.FindAll<Snid>().First(static one => one.InGame);
        int cuts = 0;
        bool was = false;
        for (int i = 0; i < 60 * 60; i++)
        {
            Frames();
            bool cut = snid.Is(SnidInTheLight.MainStatus.Skill1);
            if (cut && !was) cuts++;
            was = cut;
        }
        Assert.True(cuts >= 2, $"it cut {cuts} times");
        snid.Kill();
        Until(() => !snid.InGame, 2);
        Assert.Equal(1, GameTime.Scale);
        Assert.True(besk.Hp > 0);
    }

    [Fact]
    public void Gorm_washes_in_his_order_and_bars_that_meet_swell()
    {
        Block(-4, 2.75f, 5, 0.5f, "SemiBlock");
        PhasedEnemy gorm = Comes(WashDay);
        Stand(-4, 3);
        List<Gorm.MainStatus> moves = [];
        bool swells = false;
        for (int i = 0; i < 100 * 60; i++)
        {
            Frames();
            // Here nobody else lists the shots that live.
            Fight.Now.Bullets.Clear();
            Fight.Now.Bullets.AddRange(Scenes.FindAll<BulletBase>().Where(static shot => !shot.bIsEnd));
            swells |= Fight.Now.Bullets.Exists(static shot => shot is SwellBullet);
            Gorm.MainStatus now = Enum.GetValues<Gorm.MainStatus>().FirstOrDefault(gorm.Is);
            if (now != Gorm.MainStatus.Idle && (moves.Count == 0 || moves[^1] != now)) moves.Add(now);
        }
        Gorm.MainStatus[] alone = [Gorm.MainStatus.Skill_04, Gorm.MainStatus.Jump, Gorm.MainStatus.Skill_04, Gorm.MainStatus.Jump, Gorm.MainStatus.Skill_02, Gorm.MainStatus.Skill_01, Gorm.MainStatus.Skill_03, Gorm.MainStatus.Skill_02];
        Gorm.MainStatus[] together = [Gorm.MainStatus.Skill_04, Gorm.MainStatus.Skill_03, Gorm.MainStatus.Skill_02, Gorm.MainStatus.Skill_01];
        Assert.Equal([.. alone, .. together, .. together], moves.Take(16));
        Assert.True(swells, "no bars met");
    }

    [Fact]
    public void All_five_cups_come_with_their_box_and_one_stays()
    {
        Comes(Dozz);
        Assert.Equal([0, 1, 2, 3, 4], Scenes.FindAll<EggCup>(includeOff: true).Where(static cup => cup.MaxHp > 0).Select(static cup => cup.Kind).Distinct().Order());
        Until(() => Scenes.FindAll<EggCup>().Count(static cup => cup.InGame) == 1, 5);
        Assert.Contains(Scenes.FindAll<HammerCup>(), static cup => cup.InGame);
    }

    /// <summary>Some of them work in the middle of the room, where she stands.</summary>
    [Fact]
    public void Dozz_keeps_no_shot_from_a_cup_beside_her()
    {
        PhasedEnemy box = Comes(Dozz);
        Until(() => box.Is(Bosses.Dozz.MainStatus.Idle) && Scenes.FindAll<EggCup>().Count(static cup => cup.InGame) == 1, 5);
        EggCup hammer = Scenes.FindAll<HammerCup>().Single(static cup => cup.InGame);
        hammer.Controller.SetLogicPosition(box.Controller.LogicPosition + new VInt3(600, 0, 0));
        Frames(2);
        Vector3 from = box.Transform.Position + new Vector3(-4, 0.3f, 0);
        Assert.Same(hammer.Controller.Collider2D, Physics2D.Ray(new(from.X, from.Y), Vector2.UnitX, 8, _hero.TargetMask).Collider);
    }

    /// <summary>His news have changed the cup's health before it hears of the hit.</summary>
    [Fact]
    public void A_friend_s_hit_on_a_cup_hurts_its_box()
    {
        PhasedEnemy box = Comes(Dozz);
        Until(() => Scenes.FindAll<EggCup>().Count(static cup => cup.InGame) == 1, 5);
        EggCup hammer = Scenes.FindAll<HammerCup>().Single(static cup => cup.InGame);
        int lost = hammer.MaxHp / 2;
        hammer.Hp -= lost;
        hammer.Hurt(new() { Told = lost });
        Assert.Equal(.9f, (float)box.Hp / box.MaxHp, .01f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void The_Cracker_Cup_goes_off_beside_whoever_it_is_for_or_below(float ledge)
    {
        if (ledge > 0) Block(-4, ledge - 0.5f, 3, 1);
        Comes(Dozz);
        Stand(-4, ledge);
        CrackerCup? cup = null;
        Until(() => (cup = Scenes.FindAll<CrackerCup>().FirstOrDefault(static one => one.InGame && one.Is(EggCup.MainStatus.Atk))) is not null, 90);
        Until(() => cup!.CheckActStatus((int)EggCup.MainStatus.Atk, 2), 20);
        Assert.InRange(MathF.Abs(cup!.Transform.Position.X - _hero.Transform.Position.X), 0, 2);
    }

    [Fact]
    public void Kluk_stops_laying_when_enough_chicks_are_there()
    {
        Comes(Kluk);
        Frames(60 * 60 * 2);
        Assert.InRange(Fight.Now.Foes.Count(static foe => foe.mEnemy is { InGame: true, IsBoss: false }), 1, 8);
    }
}
