using System.Reflection;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What holds for every Warden in the stage where players meet him, while he makes each of his moves for somebody who stands still.</summary>
public abstract class WardenLaws(int part)
{
    private const int Parts = 4;

    /// <summary>Slots that hit nobody who stands on the floor in these moments.</summary>
    private static readonly HashSet<string> Elsewhere =
    [
        // He rests high in the air, or where nobody is: his touch is for those who run into him.
        "Orsa 0", "Vesk 0", "Stipp 0", "Cast of Madra 0", "Cast of Gessa 0", "Fyr 1",
        // For whoever is above him.
        "Karbo 6", "Cast of Celadon 6", "Cast of Rutil 6", "Cast of Vermil, Overfired 4", "Lumm 10", "Frim 2",
        // They follow what has hit already, or carry something else.
        "Klapp 2", "Dubb 2", "Orsa 7", "Poss 5", "Karbo, Last Candle 2", "Karbo, Last Candle 5", "Lupp 3",
        // For whoever is behind him.
        "Poss 2",
        // They go on with what was before: a guest in a glove, candles that burn, soap that meets soap, colours that he has mixed.
        "Klapp 5", "Lumm 3", "Lumm 4", "Lumm 5", "Gorm on Wash Day 5", "Gorm on Wash Day 6", "Gambo 1", "Gambo 5", "Gambo 6",
        // They strike himself when somebody has outwitted him.
        "Laag 4", "Tapp, Stripes 4",
        // Their kin have these moves.
        "Trig by the Short Cut 2", "Ysa, Coarse 3", "Ysa, Sea Salt 1", "Cast of Vermil 9", "Cast of Vermil 10", "Cast of Vermil hand", "Mott at the Road Works 1",
    ];

    /// <summary>What comes down there runs on along the floor, or is the first of many.</summary>
    private static readonly HashSet<string> Spreads =
    [
        "Klapp Skill0", "Cast of Galena Skill2",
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
            faults.AddRange(stand.Try(stage).Select(fault => $"{warden.s_NAME} in {stage.n_ID}: {fault}"));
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

        /// <summary>Where in his room he is, and where somebody else.</summary>
        private static readonly (float Warden, float Hero)[] Places = [(0.4f, 0.5f), (0.06f, 0.2f), (0.94f, 0.86f), (0.2f, 0.5f), (0.5f, 0.96f), (0.9f, 0.5f), (0.3f, 0.04f), (0.5f, 0.53f)];
        private const int Least = 3;
        /// <summary>Marks are looked at from far away: he comes down there, and not on his way.</summary>
        private static readonly (float Warden, float Hero) Across = (0.1f, 0.75f);

        private static readonly FieldInfo Records = typeof(Fight).GetField("_hits", BindingFlags.Instance | BindingFlags.NonPublic)!, Last = typeof(Fight).GetField("_hit", BindingFlags.Instance | BindingFlags.NonPublic)!;

        private readonly HashSet<int> _used = [], _landed = [];
        private readonly HashSet<string> _faults = [];
        private readonly Dictionary<EnemyControllerBase, int> _outside = [];
        private float _left, _right;
        private int _hits;
        private string? _holds;
        /// <summary>Moves that announce one blow, right where somebody stands.</summary>
        private readonly HashSet<string> _marks = [];
        private CatchPlayerTool[] _hands = [];

        public IEnumerable<string> Try(STAGE_TABLE stage)
        {
            Begin(Math.Max(Level, stage.n_RANK));
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = 36_000;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID]);
            (_left, _right) = Ends();
            Hero.MaxHp = Strong;
            _hands = Warden.SceneObject.GetAllBelow<CatchPlayerTool>(includeOff: true);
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
            foreach ((int move, string name) in moves.Where(move => _marks.Contains(move.Name) && !Spreads.Contains($"{Warden.EnemyData!.s_NAME} {move.Name}"))) StepAside(move, name);
            if (_hands.Length > 0 && _holds is null && !Elsewhere.Contains($"{Warden.EnemyData!.s_NAME} hand")) _faults.Add("never holds anybody");
            Fall(moves.FirstOrDefault(move => move.Name == _holds, moves[^1]).Number);
            foreach ((int slot, SKILL_TABLE row) in Idle()) _faults.Add(_used.Contains(row.n_ID) ? $"slot {slot} ({row.n_ID}) never lands" : $"slot {slot} ({row.n_ID}) is never used");
            _faults.UnionWith(Said.Where(static line => line.StartsWith("error", StringComparison.Ordinal)));
            return _faults;
        }

        /// <summary>What should hurt and hasn't yet.</summary>
        private IEnumerable<(int Slot, SKILL_TABLE Row)> Idle() =>
            Warden.EnemyWeapons.Select((slot, i) => (i, slot.BulletData!)).Where(slot => slot.Item2 is { n_EFFECT: Hurts, f_EFFECT_X: > 0 } row && !_landed.Contains(row.n_ID) && !Elsewhere.Contains($"{Warden.EnemyData!.s_NAME} {slot.i}"));

        private bool Holds => Hero.IsStun && Array.Exists(_hands, static hand => hand.IsCatching);

        private void Make(int move, string name, (float Warden, float Hero) place)
        {
            Begin(move, place);
            int before = _hits;
            bool holds = false;
            for (int picture = 0, rests = 0; picture < LongestMove && rests < ASecond; picture++)
            {
                Frames(1, Picture);
                if (IsMarked()) _marks.Add(name);
                if (Moves.Now(Warden) == 0) rests++;
                StageUpdate.bIsHost = rests == 0;
                if (Holds) (_holds, holds) = (_holds ?? name, true);
                Look(name);
            }
            // Some go on with him in their next move.
            if (holds && !Holds && _hits == before) _faults.Add($"{name} does nothing to whom it holds");
        }

        private void Begin(int move, (float Warden, float Hero) place)
        {
            Settle();
            foreach (CatchPlayerTool hand in _hands) hand.ReleaseTarget();
            Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(float.Lerp(_left, _right, place.Warden) * 1000) });
            Hero.Controller.SetLogicPosition(new(new Vector3(float.Lerp(_left, _right, place.Hero), BossController.RoomAround(Warden).Min.Y, 0)));
            Hero.Velocity = VInt3.zero;
            Frames(2, Picture);
            (Warden.Target, Warden.TargetPos) = (Hero, Hero.Controller.LogicPosition);
            Warden.UpdateStatus(move, "", null);
        }

        /// <summary>Something comes down where he stands, and perhaps elsewhere, too.</summary>
        private bool IsMarked(bool alone = true) => Scenes.FindAll<psSwingTarget>() is var marks && (!alone || marks.Length == 1) && Array.Exists(marks, mark => mark.Line_Object.SceneObject.Get<LineRenderer>() is { Count: 2 } line
            && (mark.Transform.ToWorld(line[1]) - mark.Transform.Position) is var way && -way.Y > 2 * MathF.Abs(way.X) && MathF.Abs(mark.Transform.Position.X + way.X - Hero.Transform.Position.X) < Marked);

        /// <summary>Whoever goes as soon as he sees the mark isn't hit, to whichever side, until another one is for him.</summary>
        private void StepAside(int move, string name)
        {
            foreach (int side in (int[])[-1, 1])
            {
                Begin(move, Across);
                int picture = 0, hits;
                for (; picture < LongestMove && !IsMarked(); picture++) Frames(1, Picture);
                hits = _hits;
                Hero.Controller.SetLogicPosition(Hero.Controller.LogicPosition + new VInt3(new Vector3(side * Beside, 0, 0)));
                for (picture = 0; picture < 2 * ASecond && _hits == hits && !IsMarked(alone: false); picture++) Frames(1, Picture);
                if (_hits > hits) _faults.Add($"{name} hits whoever is {Beside} units beside its mark");
            }
        }

        /// <summary>He falls in the middle of a move; whoever has a hand, while he holds somebody.</summary>
        private void Fall(int move)
        {
            Begin(move, Places[0]);
            int hits = _hits;
            for (int picture = 0; picture < LongestMove && !Hero.IsStun && (_holds is not null || _hits == hits); picture++) Frames(1, Picture);
            Warden.Kill();
            // The stage is slow now.
            for (int end = GameLogicUpdateManager.GameFrame + 2; GameLogicUpdateManager.GameFrame < end;) Frames(1, Picture);
            hits = _hits;
            EnemyControllerBase[] helpers = [.. Fight.Now.Foes.Select(static entry => entry.mEnemy).OfType<EnemyControllerBase>().Where(foe => foe != Warden && foe.IsAlive() && foe.sNetSerialID.StartsWith(Warden.sNetSerialID + ".", StringComparison.Ordinal))];
            if (helpers.Length > 0) _faults.Add($"{helpers[0].EnemyData!.s_NAME} fights on when he has fallen");
            if (Hero.IsStun && !Hero.LockInput) _faults.Add("holds somebody when he has fallen");
            if (Fight.Now.Bullets.Find(shot => !shot.bIsEnd && shot.refPBMShooter?.SOB == Warden) is { } left) _faults.Add($"leaves {left.GetBulletData.n_ID} in the air when he has fallen");
            Frames(3 * ASecond, Picture);
            if (_hits > hits) _faults.Add("hurts somebody when he has fallen");
        }

        private void Look(string move)
        {
            foreach (BulletBase shot in Fight.Now.Bullets)
                if (!shot.bIsEnd && shot.refPBMShooter?.SOB == Warden) _used.Add(shot.GetBulletData.n_ID);
            foreach (CollideBullet box in Warden.SceneObject.GetAllBelow<CollideBullet>(includeOff: true))
                if (box.IsActivate) _used.Add(box.GetBulletData.n_ID);
            float x = Hero.Controller.LogicPosition.vec3.X;
            if (Hero.IsStun && (x < _left + Edge || x > _right - Edge)) _faults.Add($"{move} holds somebody outside the room");
            if (Warden is { VanishStatus: true, Controller.Collider2D.ComponentEnabled: true }) _faults.Add($"{move} leaves a body that stops shots");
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
