using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class SlashTests : HeroFixture
{
    private const int Strokes = 301, Magazine = 50;

    private sealed class Foe : StageObjBase
    {
        public readonly List<int> HitAt = [];

        public override int Hurt(HurtPassParam hit)
        {
            HitAt.Add(GameLogicUpdateManager.GameFrame);
            return Hp;
        }
    }

    private static Hero Swordsman(Action<SKILL_TABLE>? change = null)
    {
        VarnoConst.AUTO_RELOAD = 60_000;
        StageHelper.Instance.bEnemyActive = true;
        for (int i = 0; i < 20; i++)
            Row(Strokes + i, r =>
            {
                (r.n_TYPE, r.n_FIRE_SPEED, r.n_MAGAZINE, r.n_EFFECT, r.f_EFFECT_X, r.s_FIELD, r.s_USE_FX, r.s_HIT_FX) = (2, 100, Magazine, 1, 100, "null", "null", "null");
                change?.Invoke(r);
            });
        return Arrive(before: h =>
        {
            h.PlayerWeapons = [new() { WeaponData = new() { n_ID = 3, n_TYPE = (int)WeaponType.Melee, n_SKILL = Strokes, s_MODEL = "knife" }, weaponStatus = new() { nATK = 10, nHIT = 10000 } }];
            new SceneObject("NormalWeapon0").Transform.SetParent(h.Transform, false);
        });
    }

    private static Foe Put(float x, float y = 1)
    {
        var body = new SceneObject("foe") { Layer = Layers.Number("Enemy") };
        body.Transform.Position = new(x, y, 0);
        body.Add<BoxCollider2D>().Size = new(0.5f, 1);
        Foe foe = body.Add<Foe>();
        body.Add<StageObjParam>().tLinkSOB = foe;
        (foe.sNetSerialID, foe.Hp, foe.MaxHp) = ($"t{x}", 1000, 1000);
        foe.selfBuffManager.Init(foe);
        return foe;
    }

    private static int Used(Hero hero) => Magazine - (int)hero.PlayerWeapons[0].MagazineRemain;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_jump_in_the_middle_of_a_blow_leads_down_through_a_ledge_with_down_held(bool down)
    {
        Hero hero = Swordsman();
        Block(0, 1.4f, 6, 0.4f, "SemiBlock");
        Hold(hero, 1, JUMP);
        Until(() => hero.Motion.Stands && hero.Controller.LogicPosition.y > 1500);
        hero.Down.Add(SHOOT);
        Until(() => hero.CurMainStatus == MainStatus.SLASH);
        if (down) hero.Down.Add(DOWN);
        hero.Down.Add(JUMP);
        Ticks(10);
        Assert.Equal(down, hero.Controller.LogicPosition.y < 1500);
    }

    [Theory]
    [InlineData(0, 5)]
    [InlineData(1, 3)]
    public void A_held_key_leads_from_stroke_to_stroke(int classic, int most)
    {
        Hero hero = Swordsman();
        hero.PlayerSetting.SlashClassic = classic;
        var seen = new List<SubStatus>();
        hero.Down.Add(SHOOT);
        Until(() =>
        {
            if (hero.CurMainStatus == MainStatus.SLASH && (seen.Count == 0 || seen[^1] != hero.CurSubStatus)) seen.Add(hero.CurSubStatus);
            return seen.Count == most && hero.CurMainStatus == MainStatus.IDLE;
        }, within: 5);
        Assert.Equal(Enumerable.Range(0, most).Select(i => (SubStatus)i), seen);
        Assert.Equal(most, Used(hero));
    }

    [Theory]
    [InlineData(MainStatus.WALK, SubStatus.WALK_SLASH1, RIGHT)]
    [InlineData(MainStatus.DASH, SubStatus.DASH_SLASH1, DASH)]
    [InlineData(MainStatus.JUMP, SubStatus.JUMP_SLASH, JUMP)]
    [InlineData(MainStatus.CROUCH, SubStatus.CROUCH_SLASH1, DOWN)]
    public void Each_posture_has_its_stroke(MainStatus main, SubStatus sub, ButtonId key)
    {
        Hero hero = Swordsman();
        Foe foe = Put(3);
        hero.Down.Add(key);
        Ticks(key == DOWN ? 10 : 3);
        Hold(hero, 1, SHOOT);
        Assert.Equal((main, sub, 1), (hero.CurMainStatus, hero.CurSubStatus, Used(hero)));
        hero.Controller.SetLogicPosition(new(2000, hero.Controller.LogicPosition.y, 0));
        Ticks(8);
        Assert.NotEmpty(foe.HitAt);
        hero.Down.Clear();
        Until(() => hero.CurMainStatus == MainStatus.IDLE && hero.CurSubStatus == SubStatus.IDLE, within: 3);
        Assert.False(hero.PlayerWeapons[0].MeleeBullet!.IsActivate);
    }

    [Fact]
    public void One_press_on_the_run_is_one_stroke_and_he_runs_on()
    {
        Hero hero = Swordsman();
        hero.Down.Add(RIGHT);
        Ticks(6);
        Hold(hero, 1, SHOOT);
        Assert.True(hero.Animator.animator.Current().IsNamed("melee_run_atk1"));
        Until(() => hero.CurSubStatus == SubStatus.WALKSLASH1_END, within: 1);
        Until(() =>
        {
            Assert.True(hero.Animator.animator.Current().IsNamed("run_loop"));
            return hero.CurSubStatus == SubStatus.WALK;
        }, within: 1);
    }

    [Fact]
    public void A_stroke_hits_what_is_ahead_once_the_blade_is_there()
    {
        Hero hero = Swordsman();
        Foe ahead = Put(-1.5f), behind = Put(1.5f), far = Put(-4);
        Hold(hero, 2, LEFT);
        Ticks(6);
        int start = GameLogicUpdateManager.GameFrame;
        Hold(hero, 1, SHOOT);
        Ticks(12);
        Assert.InRange(ahead.HitAt[0] - start, 3, 6);
        Assert.InRange(ahead.HitAt.Count, 1, 5);
        Assert.Empty(behind.HitAt.Concat(far.HitAt));
    }

    [Fact]
    public void The_last_stroke_holds_him_and_still_hits_everybody()
    {
        Hero hero = Swordsman();
        Foe[] foes = [Put(1.2f), Put(2)];
        hero.Slashes.ActivateMeleeAttack(hero.PlayerWeapons[0], SlashType.StandSlash5);
        hero.SetStatus(MainStatus.SLASH, SubStatus.SLASH5);
        bool held = false;
        Until(() =>
        {
            held |= hero.IsHitStop;
            return hero.CurMainStatus == MainStatus.IDLE;
        }, within: 2);
        Assert.True(held);
        Assert.All(foes, f => Assert.NotEmpty(f.HitAt));
        Ticks(5);
        Assert.Equal((false, 1f), (hero.IsHitStop, hero.Animator.animator.Speed));
    }

    [Fact]
    public void Without_enough_in_it_a_blade_stays_down()
    {
        Hero hero = Swordsman(r => (r.n_MAGAZINE, r.n_USE_COST, r.n_RELOAD) = (3, 2, 0));
        VarnoConst.SABER_OVERHEAT_MODE = 1;
        WeaponStruct blade = hero.PlayerWeapons[0];
        blade.MagazineRemain = 1;
        Assert.False(hero.Slashes.PlayerDoSlash(blade));
        VarnoConst.SABER_OVERHEAT_MODE = 0;
        Assert.True(hero.Slashes.PlayerDoSlash(blade));
        Assert.Equal(0, blade.MagazineRemain);
    }

    [Fact]
    public void A_stroke_that_is_asked_for_as_the_last_one_ends_in_the_air_hits_as_well()
    {
        Hero hero = Swordsman();
        hero.Controller.SetLogicPosition(new(0, 60_000, 0));
        Ticks(3);
        Hold(hero, 1, SHOOT);
        MeleeBullet blade = hero.PlayerWeapons[0].MeleeBullet!;
        Until(() => hero.Animator.Played > 0.85f, within: 1);
        Hold(hero, 1, SHOOT);
        Until(() => Used(hero) == 2, within: 1);
        Assert.False(blade.IsActivate);
        Until(() => blade.IsActivate, within: 0.5f);
        Until(() => hero.CheckActStatus((int)MainStatus.FALL, (int)SubStatus.FALL), within: 1);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(DOWN)]
    [InlineData(JUMP)]
    public void Strokes_hit_in_the_same_ticks_however_many_pictures_come(ButtonId? key)
    {
        int[] usual = Hits(60);
        Assert.InRange(usual.Length, 6, 40);
        foreach (int pictures in (int[])[24, 30, 45, 144]) Assert.Equal(usual, Hits(pictures));

        int[] Hits(int pictures)
        {
            Hero hero = Swordsman();
            Foe foe = Put(1.2f);
            Frames(12, 1f / pictures);
            if (key is { } posture) hero.Down.Add(posture);
            hero.Down.Add(SHOOT);
            int start = GameLogicUpdateManager.GameFrame;
            Frames(3 * pictures, 1f / pictures);
            EngineObject.RemoveNow(hero.SceneObject);
            EngineObject.RemoveNow(foe.SceneObject);
            return [.. foe.HitAt.Select(tick => tick - start).Where(tick => tick < 50)];
        }
    }

    /// <summary>In a crowd somebody is met every tenth of a second, on slow machines and on fast screens.</summary>
    [Theory]
    [InlineData(24)]
    [InlineData(60)]
    [InlineData(144)]
    public void The_last_stroke_hits_as_often_however_many_pictures_come(int pictures)
    {
        Hero hero = Swordsman();
        Foe[] foes = [Put(0.6f), Put(1.2f), Put(1.8f), Put(2.4f)];
        hero.Slashes.ActivateMeleeAttack(hero.PlayerWeapons[0], SlashType.StandSlash5);
        hero.SetStatus(MainStatus.SLASH, SubStatus.SLASH5);
        Frames(2 * pictures, 1f / pictures);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
        Assert.InRange(foes.Sum(f => f.HitAt.Count), 6, 7);
    }
}
