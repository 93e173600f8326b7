using System.Reflection;
using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What holds for every Warden in the stage where players meet him, while he makes each of his moves for somebody who stands still.</summary>
public abstract class WardenLaws(int part)
{
    private const int Parts = 4;

    /// <summary>What a Warden may do all the same, with the reason.</summary>
    private static readonly HashSet<string> Allowed =
    [
    ];

    [Fact]
    public void His_moves_land_and_nothing_of_his_leaves_the_room()
    {
        (MOB_TABLE, STAGE_TABLE)[] all = Stand.All();
        List<string> faults = [];
        string? only = Environment.GetEnvironmentVariable("VARNO_WARDEN");
        for (int i = part; i < all.Length; i += Parts)
        {
            (MOB_TABLE warden, STAGE_TABLE stage) = all[i];
            if (only is not null && !warden.s_NAME.Contains(only, StringComparison.OrdinalIgnoreCase)) continue;
            using var stand = new Stand();
            faults.AddRange(stand.Try(stage).Select(fault => $"{warden.s_NAME}: {fault}").Where(fault => !Allowed.Contains(fault)).Select(fault => $"{fault} ({stage.n_ID})"));
        }
        Faults.None(faults);
    }

    /// <summary>A hero who stands before a Warden, wherever a move may be meant for him.</summary>
    private sealed class Stand : WardenStageFixture
    {
        private const int Level = 40, Hurts = 1;
        private const float Picture = 1 / 30f, Edge = 0.3f, Beside = 4, Marked = 1;
        /// <summary>In pictures.</summary>
        private const int ASecond = 30, LongestMove = 12 * ASecond, LongOutside = 2 * ASecond;

        /// <summary>Where he is in his room, and how far before him somebody stands.</summary>
        private static readonly (float Part, float Away)[] Places = [(0.5f, 3), (0.06f, 5), (0.94f, 2), (0.5f, 9), (0.3f, 1), (0.06f, 12), (0.94f, 7)];
        private const int Least = 3;

        private static readonly FieldInfo Records = typeof(Fight).GetField("_hits", BindingFlags.Instance | BindingFlags.NonPublic)!, Last = typeof(Fight).GetField("_hit", BindingFlags.Instance | BindingFlags.NonPublic)!;

        private readonly HashSet<int> _used = [], _landed = [];
        private readonly HashSet<string> _faults = [];
        private readonly Dictionary<EnemyControllerBase, int> _outside = [];
        private float _left, _right;
        private int _hits;

        /// <summary>Each way to fight, in the first stage that has it.</summary>
        public static (MOB_TABLE, STAGE_TABLE)[] All()
        {
            using var stand = new Stand();
            stand.Start();
            return [.. from stage in Data.STAGE_TABLE_DICT.Values
                       orderby stage.n_ID
                       from id in stage.w_BOSS_INTRO.Split(',')
                       let warden = int.TryParse(id, out int boss) ? Data.MOB_TABLE_DICT.GetValueOrDefault(boss) : null
                       // He never stops on his road.
                       where warden is not null && warden.s_MODEL != "enemy_mott_on_duty"
                       group (warden, stage) by (warden.s_MODEL, warden.s_AI) into same
                       select same.First()];
        }

        public IEnumerable<string> Try(STAGE_TABLE stage)
        {
            Begin(Math.Max(Level, stage.n_RANK));
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = 36_000;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID]);
            (_left, _right) = Ends();
            Hero.MaxHp = Strong;
            Hero.HurtActions += _ =>
            {
                if (Hero.Hp >= Strong) return;
                _landed.Add(((BulletBase.DmgStack[])Records.GetValue(Fight.Now)!)[(int)Last.GetValue(Fight.Now)!].nSkillID);
                _hits++;
                Hero.Hp = Strong;
            };
            (int Number, string Name)[] moves = [.. Moves.Of(Warden)];
            for (int round = 0; round < Places.Length && (round < Least || Idle().Any()); round++)
                foreach ((int move, string name) in moves)
                {
                    Warden.Hp = round % 2 == 0 ? Warden.MaxHp : (int)(Warden.MaxHp * 0.45f);
                    Make(move, name, Places[round]);
                }
            foreach ((int slot, SKILL_TABLE row) in Idle()) _faults.Add(_used.Contains(row.n_ID) ? $"slot {slot} ({row.n_ID}) never lands" : $"slot {slot} ({row.n_ID}) is never used");
            return _faults;
        }

        /// <summary>What should hurt and hasn't yet.</summary>
        private IEnumerable<(int Slot, SKILL_TABLE Row)> Idle() =>
            Warden.EnemyWeapons.Select((slot, i) => (i, slot.BulletData!)).Where(slot => slot.Item2 is { n_EFFECT: Hurts, f_EFFECT_X: > 0 } row && !_landed.Contains(row.n_ID));

        private void Make(int move, string name, (float Part, float Away) place)
        {
            Settle();
            int side = place.Part > 0.5f ? -1 : 1;
            float at = _left + place.Part * (_right - _left);
            Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(at * 1000) });
            Hero.Controller.SetLogicPosition(new(new Vector3(Math.Clamp(at + side * place.Away, _left + 0.7f, _right - 0.7f), BossController.RoomAround(Warden).Min.Y, 0)));
            Hero.Velocity = VInt3.zero;
            Frames(2, Picture);
            (Warden.Target, Warden.TargetPos) = (Hero, Hero.Controller.LogicPosition);
            Warden.UpdateStatus(move, "", null);
            for (int picture = 0, rests = 0; picture < LongestMove && rests < ASecond; picture++)
            {
                Frames(1, Picture);
                if (Moves.Now(Warden) == 0) rests++;
                StageUpdate.bIsHost = rests == 0;
                Look(name);
            }
        }

        private void Look(string move)
        {
            foreach (BulletBase shot in Fight.Now.Bullets)
                if (!shot.bIsEnd && shot.refPBMShooter?.SOB == Warden) _used.Add(shot.GetBulletData.n_ID);
            foreach (CollideBullet box in Warden.SceneObject.GetAllBelow<CollideBullet>(includeOff: true))
                if (box.IsActivate) _used.Add(box.GetBulletData.n_ID);
            float x = Hero.Controller.LogicPosition.vec3.X;
            if (Hero.IsStun && (x < _left + Edge || x > _right - Edge)) _faults.Add($"{move} holds somebody outside the room");
            if (Warden is { IsInvincible: true, AllowAutoAim: false, Controller.Collider2D.ComponentEnabled: true }) _faults.Add($"{move} leaves a body that stops shots");
            foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
                if (entry.mEnemy is { InGame: true, AllowAutoAim: true, IsBoss: false } helper && helper != Warden)
                    if ((_outside[helper] = helper.AimPosition.X < _left - Edge || helper.AimPosition.X > _right + Edge ? _outside.GetValueOrDefault(helper) + 1 : 0) == LongOutside) _faults.Add($"{helper.EnemyData!.s_NAME} stays outside the room after {move}");
        }
    }
}

[Trait("takes", "long")]
public sealed class FirstWardenLawTests() : WardenLaws(0);
[Trait("takes", "long")]
public sealed class SecondWardenLawTests() : WardenLaws(1);
[Trait("takes", "long")]
public sealed class ThirdWardenLawTests() : WardenLaws(2);
[Trait("takes", "long")]
public sealed class FourthWardenLawTests() : WardenLaws(3);
