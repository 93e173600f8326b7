using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

/// <summary>Some moves go on until the Warden is hurt. Whoever knows their answer gets away from them as long as they last, wherever he stands.</summary>
[Trait("takes", "70 s")]
public sealed class WardenEscapeTests : WardenStageFixture
{
    private const int Mott = 10221, Fyr = 10261, TrumWithoutBrakes = 10411, Nimb = 11741, Sepion = 10931, VittMovedHouse = 10651, NirlNewThread = 10611, Stipp = 11861, Level = 40, Second = 20, Meets = 5, Press = 7, Dash = 12, ShortDash = 8;
    private const float Tall = 1.8f, Wide = 1.4f;

    private int _jumps, _dashes, _way;

    private PhasedEnemy Boss => (PhasedEnemy)Warden;
    private static bool HasShots => Fight.Now.Bullets.Exists(static shot => shot is BasicBullet { bIsEnd: false });
    private float Here => Hero.Transform.Position.X;

    private void Go(int stage, int who = 0)
    {
        Begin(Level);
        Meet(Data.STAGE_TABLE_DICT[stage], Data.MOB_TABLE_DICT.GetValueOrDefault(who));
        Hero.MaxHp = Hero.Hp = Strong;
    }

    private void Stand(float x) => Hero.Controller.SetLogicPosition(new VInt3(new Vector3(x, BossController.RoomAround(Warden).Min.Y, 0)));

    /// <summary>When all is quiet, the Warden makes that move from one place for somebody at another.</summary>
    private void Begins(int move, float at, float x)
    {
        StageUpdate.bIsHost = false;
        Until(() => Moves.Now(Warden) == 0 && !HasShots, 30);
        Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(at * 1000) });
        Stand(x);
        (Warden.Target, Warden.TargetPos) = (Hero, Hero.Controller.LogicPosition);
        Warden.UpdateStatus(move, "", null);
    }

    /// <summary>He answers for so many seconds. Those whom the Warden calls are for his weapons, and don't come here.</summary>
    private void GetsAway(int seconds, string from, Action answer)
    {
        (Hero.Hp, _jumps, _dashes, _way) = (Strong, 0, 0, 0);
        BeginTicks();
        for (int tick = 0; tick < seconds * Second; tick++)
        {
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes.ToArray())
                if (foe.mEnemy is { IsFriend: false, InGame: true } and not (ITakesAim or VittCup or VittHotCup or BobbinAnt) && foe.mEnemy != Warden) foe.mEnemy.BackToPool();
            answer();
            Frames(1, Tick);
            Assert.True(Hero.Hp == Strong, $"{from}: hit after {tick / (float)Second:0.0} s, at {Hero.Transform.Position}");
        }
        LetGo();
    }

    /// <summary>Shots of that look that come toward him, or aren't quite past him.</summary>
    private IEnumerable<BasicBullet> Coming(string look, float past = Wide) => Fight.Now.Bullets.OfType<BasicBullet>().Where(shot => !shot.bIsEnd && shot.GetBulletData!.s_MODEL == look && (Here - shot.Transform.Position.X) * shot.Direction.X > -past);

    private void Jump(bool now)
    {
        if (now && _jumps < -1 && Hero.Motion.Stands) _jumps = Press;
        Keyboard.Feed("S", _jumps-- > 0);
    }

    private void Walk(int way)
    {
        Keyboard.Feed("Left", way < 0);
        Keyboard.Feed("Right", way > 0);
    }

    /// <summary>No plain answer gets away from these moves by itself. Whoever has been hit a few times knows what to do, on either side.</summary>
    [Theory]
    [InlineData(341, "Missile")]
    [InlineData(361, "Thorns")]
    [InlineData(10211, "Trap")]
    [InlineData(10251, "Skill0")]
    [InlineData(10271, "ShootClaw")]
    [InlineData(10301, "Skill0 Skill2 Skill5")]
    [InlineData(10621, "Blizzard")]
    [InlineData(10701, "Skill1")]
    [InlineData(10821, "Skill0 Skill3")]
    [InlineData(10841, "ToMiddle")]
    [InlineData(10861, "Skill3")]
    [InlineData(10891, "Skill2")]
    [InlineData(10901, "Skill4")]
    [InlineData(10931, "Skill6")]
    [InlineData(10941, "Skill1")]
    [InlineData(11741, "Skill2 Skill3")]
    [InlineData(11831, "Skill2")]
    [InlineData(11861, "Body_CallMob")]
    [InlineData(11941, "Skill3")]
    [InlineData(60201, "Fan")]
    [InlineData(60241, "Skill4", 97901)]
    public void Whoever_learns_from_each_hit_gets_away(int stage, string moves, int who = 0)
    {
        Go(stage, who);
        (float left, float right) = Ends();
        foreach (string name in moves.Split(' '))
            foreach (int side in new[] { 1, -1 })
            {
                float at = (left + right) / 2 - side * 0.3f * (right - left);
                int move = Moves.Of(Warden).Single(one => one.Name == name).Number;
                // Chance has a say in what he does: one may learn it where another one doesn't.
                Assert.True(Learn(move, at, at + side * Meets, out string hits) is not null || Learn(move, at, at + side * Meets, out hits) is not null, $"{name} from {at}:{hits}");
            }
    }

    /// <summary>Each time that he calls them they come in another way.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void Stipps_cushions_leave_a_way_out_however_they_come(int pattern)
    {
        Go(Stipp);
        int call = (int)Bosses.Stipp.MainStatus.Body_CallMob;
        VInt3 place = Warden.Controller.LogicPosition;
        Warden.UpdateStatus(call, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { nParam0 = pattern, SelfPosX = place.x, SelfPosY = place.y }), null);
        foreach (float x in new[] { 6f, 16, 26 }) Assert.True(Learn(call, 16, x, out string hits) is not null, $"{x}:{hits}");
    }

    /// <summary>He jumps when her eye comes, so that her mirrors strike the air, and ducks below the light out of her shutter.</summary>
    [Fact]
    public void Fyr_never_hits_whoever_jumps_when_her_eye_comes()
    {
        Go(Fyr);
        Transform beam = Part("Beam"), spot = Part("BeamEnd"), lens = Part("Lens");
        foreach (float x in new[] { 3f, 8, 14, 20, 26.5f })
        {
            Warden.UpdateStatus((int)Bosses.Fyr.MainStatus.Skill3, "", null);
            Until(() => Boss.Is(Bosses.Fyr.MainStatus.Idle), 20);
            Stand(x);
            Warden.UpdateStatus((int)Bosses.Fyr.MainStatus.Skill1, "", null);
            GetsAway(18, $"{x}", () =>
            {
                Jump(beam.SceneObject.IsOn && MathF.Abs(Angle(spot.Position - lens.Position) - Angle(Hero.AimPosition - lens.Position)) < 32);
                Keyboard.Feed("Down", Coming("p_light_000").Any());
            });
        }

        Transform Part(string name) => Warden.SceneObject.GetAllBelow<Transform>(includeOff: true).First(part => part.SceneObject.Name == name);
        static float Angle(Vector3 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }

    /// <summary>He dashes through her as she comes by, and out from under cups that come down, and ducks below her tea.</summary>
    [Fact]
    public void Trum_without_brakes_never_hits_whoever_dashes_and_ducks()
    {
        Go(TrumWithoutBrakes);
        foreach (float x in new[] { 3, 12, 21 })
        {
            Stand(x);
            GetsAway(30, $"{x}", () =>
            {
                float she = Warden.Transform.Position.X, away = MathF.Abs(Here - she);
                BasicBullet? cup = Fight.Now.Bullets.OfType<BasicBullet>().FirstOrDefault(shot => !shot.bIsEnd && shot.GetBulletData!.s_MODEL == "p_cup_000" && shot.Direction.Y < 0
                    && (Hero.AimPosition - shot.Transform.Position) is var way && way.Length() < 3.2f && Vector3.Dot(shot.Direction, Vector3.Normalize(way)) > 0.8f);
                if (_dashes <= 0 && (Here - she) * Warden.Motion.Velocity.x > 0 && away < 2.6f) (_dashes, _way) = (Dash, she > Here ? 1 : -1);
                else if (_dashes < -2 && cup is not null) (_dashes, _way) = (Dash, cup.Direction.X > 0 ? -1 : 1);
                bool dashes = _dashes-- > 0;
                Keyboard.Feed("D", dashes);
                Walk(dashes ? _way : 0);
                Keyboard.Feed("Down", !dashes && (Coming("p_hottea_000").Any() || away < 5 && (Boss.Is(Trum.MainStatus.Skill0) || Boss.Is(Trum.MainStatus.Skill2))));
            });
        }
    }

    /// <summary>His needles come there and back. He jumps over each, and steps out from under the hail.</summary>
    [Fact]
    public void Nimb_never_hits_whoever_jumps_over_his_needles()
    {
        Go(Nimb);
        foreach (float at in new[] { 3f, 8, 12, 16, 21 })
            foreach (float x in new[] { at - 20, at - 13, at - 8, at - 5, at + 5, at + 8, at + 13, at + 20 })
            {
                if (x is < 2 or > 22) continue;
                Begins((int)Bosses.Nimb.MainStatus.Skill1, at, x);
                GetsAway(7, $"{x} from {at}", () =>
                {
                    Jump(Coming("p_nimb_needle", 0).Any(needle => MathF.Abs(Here - needle.Transform.Position.X) < 3.4f && needle.Transform.Position.Y - Hero.Transform.Position.Y is > 0 and < Tall));
                    BasicBullet? stone = Fight.Now.Bullets.OfType<BasicBullet>().FirstOrDefault(shot => !shot.bIsEnd && shot.GetBulletData!.s_MODEL == "p_hail_000" && MathF.Abs(shot.Transform.Position.X - Here) < 1.2f);
                    if (stone is null) _way = 0;
                    else if (_way == 0) _way = stone.Transform.Position.X > Here ? -1 : 1;
                    Walk(_way);
                });
            }
    }

    /// <summary>They burst a moment after they have come near: he dashes past each of them, and is gone by then.</summary>
    [Fact]
    public void Nirls_sparks_never_hit_whoever_dashes_past_them()
    {
        Go(NirlNewThread);
        foreach (int x in new[] { 8, 16, 24 })
        {
            Begins((int)Bosses.Nirl.MainStatus.Skill2, 16, x);
            GetsAway(10, $"{x}", () =>
            {
                float? ant = Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<BobbinAnt>().Where(static one => one.InGame).Select(one => one.Transform.Position.X - Here).OrderBy(MathF.Abs).Cast<float?>().FirstOrDefault();
                if (_dashes < -1 && ant is { } way && MathF.Abs(way) < 2) (_dashes, _way) = (Dash, way > 0 ? 1 : -1);
                bool dashes = _dashes-- > 0;
                Keyboard.Feed("D", dashes);
                Walk(dashes ? _way : 0);
            });
        }
    }

    /// <summary>He neither stops nor looks for anybody. One dashes through him before his pestle is there.</summary>
    [Fact]
    public void Mott_never_hits_whoever_dashes_through_him_in_time()
    {
        Go(Mott);
        foreach (int x in new[] { 5, 16 })
        {
            Stand(x);
            GetsAway(30, $"{x}", () =>
            {
                float way = Warden.Transform.Position.X - Here;
                if (_dashes < -1 && way * Warden.Motion.Velocity.x < 0 && MathF.Abs(way) < 3.6f) (_dashes, _way) = (Dash, MathF.Sign(way));
                bool dashes = _dashes-- > 0;
                Keyboard.Feed("D", dashes);
                Walk(dashes ? _way : 0);
            });
        }
    }

    /// <summary>They come two at a time. He jumps over those that come low, and stays below those that are meant for his last jump.</summary>
    [Fact]
    public void Sepions_copy_never_shoots_whoever_jumps_in_time()
    {
        Go(Sepion);
        foreach (int x in new[] { 3, 29 })
        {
            Begins((int)CastOfSepion.MainStatus.Skill3, 16, x);
            GetsAway(8, $"{x}", () => Jump(Coming("p_cast_dot", 0).Any(shot =>
            {
                float way = (Here - shot.Transform.Position.X) / shot.Direction.X;
                return way < 3.3f && shot.Transform.Position.Y + way * shot.Direction.Y - Hero.Transform.Position.Y < Tall;
            })));
        }
    }

    /// <summary>He dashes through the hot cup, and away from what the others spit, until the door opens again. Away from the middle of the room he always goes back there.</summary>
    [Fact]
    public void Vitts_hot_cup_never_hits_whoever_dashes_through_it()
    {
        Go(VittMovedHouse);
        Until(() => Boss.Is(Bosses.VittMovedHouse.MainStatus.Skill2), 120);
        GetsAway(25, "door", () =>
        {
            float middle = BossController.RoomAround(Warden).Center.X;
            int inward = Here > middle ? -1 : 1;
            PhasedEnemy? cup = Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<PhasedEnemy>().Where(static one => one is VittCup or VittHotCup { Rests: false })
                .FirstOrDefault(one => one.Transform.Position.Y - Hero.Transform.Position.Y < 2.8f && MathF.Abs(one.Transform.Position.X - Here) < (one is RushingCup ? 5.2f : 1.9f));
            float way = cup is null ? 0 : cup.Transform.Position.X - Here;
            if (_dashes < -1 && (cup is not null || HasShots)) (_dashes, _way) = (ShortDash, MathF.Abs(way) < 0.5f || MathF.Abs(Here + way - middle) > 2 ? inward : MathF.Sign(way));
            bool dashes = _dashes-- > 0;
            Keyboard.Feed("D", dashes);
            Walk(dashes ? _way : 0);
        });
    }
}
