using System.Reflection;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What holds for every Warden in the stage where players meet him, while he makes each of his moves for somebody who stands still.</summary>
public abstract class WardenLaws(int part)
{
    private const int Parts = 4;

    /// <summary>Slots that need not land here.</summary>
    private static readonly HashSet<string> Elsewhere =
    [
        // For whoever is in the air at that place in that moment: above a shot that flies level, where a cut ends, along a wall, or at the top of a spark's way.
        "Cast of Rutil 6", "Gambo 6", "Poss 5", "Hask 3", "Hask, Uncovered 3", "Karbo 6", "Lumm 5", "Lumm 10", "Lupp 3",
        // For whoever has just got away from what came before: halves of a dumpling fly a step to each side, he lands beside his wheel, and two bars of soap have met.
        "Orsa 7", "Dubb 2", "Gorm on Wash Day 5",
        // His doors are for his own guests.
        "Vitt 5",
        // These mend himself.
        "Laag 4", "Tapp, Stripes 4",
        // Their kin have these moves, or make them for longer. Some forms of one Warden leave out what others do.
        "Trig by the Short Cut 2", "Ysa, Coarse 3", "Ysa, Sea Salt 1", "Harl mob_003 hand", "Harl on a Long Chain mob_001 hand", "Kluk mob_003 1", "Nimb mob_004 1", "Nimb mob_004 5", "Nimb mob_004 hand",
        "Cast of Vermil mob_001 7", "Cast of Vermil mob_001 8", "Cast of Vermil 9", "Cast of Vermil 10", "Cast of Vermil mob_002 11", "Cast of Vermil hand", "Cast of Vermil, Overfired 4", "Cast of Vermil, Overfired 11", "Mott at the Road Works 1",
    ];

    /// <summary>What comes down there runs on along the floor, or is the first of many.</summary>
    private static readonly HashSet<string> Spreads =
    [
        "Klapp Skill0", "Cast of Galena Skill2", "Gambo Skill3", "Stipp Body_Strafe",
        // He never leaves his pole in the middle, and blows no farther than from there.
        "Halm Skill4",
    ];

    /// <summary>Blows that follow so soon that they are for whoever has got away from the one before.</summary>
    private static readonly HashSet<string> Flurries = ["Rolv Skill2", "Rolv Skill3", "Rolv Skill4", "Rolv Skill10", "Dubb Skill4"];

    /// <summary>Those who may hit nobody at some place.</summary>
    private static readonly Dictionary<string, string> Unmoved = new() { ["Roof Turtle"] = "it can only roll", ["Halm"] = "he serves six places in turn", ["Harl mob_003"] = "without his bucket he only leaps at somebody on a ledge", ["Harl on a Long Chain mob_001"] = "he has left his at home, too" };

    [Fact]
    public void His_moves_land_and_nothing_of_his_leaves_the_room()
    {
        (MOB_TABLE, STAGE_TABLE)[] all = Asked.Of("VARNO_WARDEN", Stand.All(), static one => $"{one.Warden.s_NAME} {one.Stage.n_ID}");
        List<string> faults = [];
        for (int i = part; i < all.Length; i += Parts)
        {
            (MOB_TABLE warden, STAGE_TABLE stage) = all[i];
            using var stand = new Stand();
            faults.AddRange(stand.Try(warden, stage).Select(fault => $"{warden.s_NAME} in {stage.n_ID}: {fault}"));
        }
        Faults.None(faults);
    }

    /// <summary>A hero who stands before a Warden, wherever a move may be meant for him.</summary>
    private sealed class Stand : WardenStageFixture
    {
        private const int Level = 40, Hurts = 1, Parts = 40;
        private const float Picture = 1 / 30f, Edge = 0.3f, Beside = 4, Marked = 0.3f, Free = 1.8f, Tall = 1.7f;
        /// <summary>In pictures.</summary>
        private const int ASecond = 30, LongestMove = 12 * ASecond, LongOutside = 2 * ASecond, Stays = 4 * ASecond, LongestFight = 400 * ASecond;
        /// <summary>For somebody who stands still at a place he has so many moves, and no longer.</summary>
        private const int Chances = 16, Some = 5, LongestStay = 45 * 20;
        /// <summary>Ticks for which he remembers what he has seen, and in which he gets away from a shot, and units to each side of him, with half of a Warden.</summary>
        private const int Notice = 40, InTime = 8;
        private const float InPicture = 8.2f;
        /// <summary>How many units of height a fight shows above its floor.</summary>
        private const int Highest = 5;
        /// <summary>Of his health, what he has left in the rounds of a fight.</summary>
        private static readonly float[] Shares = [1, 0.45f, 0.2f];

        /// <summary>Where in his room he is, and where somebody else.</summary>
        private static readonly (float Warden, float Hero)[] Meetings = [(0.4f, 0.5f), (0.06f, 0.2f), (0.94f, 0.86f), (0.2f, 0.5f), (0.5f, 0.96f), (0.9f, 0.5f), (0.3f, 0.04f), (0.5f, 0.53f)];
        private const int Least = 3;
        /// <summary>Marks are looked at from far away: he comes down there, and not on his way.</summary>
        private const float Near = 0.1f, Across = 0.75f;

        private static readonly FieldInfo Records = typeof(Fight).GetField("_hits", BindingFlags.Instance | BindingFlags.NonPublic)!, Last = typeof(Fight).GetField("_hit", BindingFlags.Instance | BindingFlags.NonPublic)!, Safe = typeof(Wounds).GetField("_safe", BindingFlags.Instance | BindingFlags.NonPublic)!;

        /// <summary>All that play: to look for them in the whole scene, in each picture, would take as long as the fight.</summary>
        private static readonly FieldInfo Effects = typeof(FxManager).GetField("listActiveFxBase", BindingFlags.Instance | BindingFlags.NonPublic)!;

        private readonly HashSet<int> _used = [], _landed = [];
        private readonly HashSet<string> _faults = [];
        private readonly Dictionary<EnemyControllerBase, int> _outside = [];
        private float _left, _right;
        private int _hits, _blowsHit;
        private bool _isStill;
        private string? _holds;
        /// <summary>Moves that announce themselves by lines.</summary>
        private readonly HashSet<string> _marks = [];
        private CatchPlayerTool[] _hands = [];
        /// <summary>In which move each kind of helper came.</summary>
        private readonly Dictionary<int, int> _calls = [];
        /// <summary>Blows with his own arms that are at somebody now, and whether they have hurt him.</summary>
        private readonly Dictionary<int, bool> _blows = [];
        /// <summary>How many blows of a kind have hurt whom they met in a move, less those for which he was still safe from another one.</summary>
        private readonly Dictionary<(string Move, int Row), int> _counted = [];

        /// <summary>What has hurt him last.</summary>
        private static int LastRow => ((BulletBase.DmgStack[])Records.GetValue(Fight.Now)!)[(int)Last.GetValue(Fight.Now)!].nSkillID;
        /// <summary>Somebody whom the stage has sent has it.</summary>
        private bool IsGuests(int row) => Fight.Now.Foes.Exists(foe => foe.mEnemy is { } guest && guest != Warden && !Called().Contains(guest) && guest.EnemyWeapons.Any(slot => slot.BulletData?.n_ID == row));

        public IEnumerable<string> Try(MOB_TABLE warden, STAGE_TABLE stage)
        {
            Begin(Math.Max(Level, stage.n_RANK));
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = 36_000;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID], warden);
            KeepCompany();
            (_left, _right) = Ends();
            Hero.MaxHp = Strong;
            // Whoever dodges by chance tells nothing of a move.
            Hero.SetPBP.tPlayerStatus!.nDOD = 0;
            _hands = Warden.SceneObject.GetAllBelow<CatchPlayerTool>(includeOff: true);
            Hero.HurtActions += _ =>
            {
                if (Hero.Hp >= Strong) return;
                int row = LastRow;
                _landed.Add(row);
                _blows[row] = true;
                _hits++;
                if (!_isStill) return;
                if (row != Warden.EnemyWeapons[0].BulletData!.n_ID || Warden.EnemyWeapons.Length == 1) _blowsHit++;
                // His touch leaves nobody safe from his moves: else whoever is below him would feel nothing else.
                else ((VarnoTimer)Safe.GetValue(Hero.Wounds)!).TimerStop();
                Hero.Hp = Strong;
            };
            (int Number, string Name)[] moves = [.. Moves.Of(Warden)];
            for (int round = 0; round < Meetings.Length && (round < Least || Idle().Any()); round++)
                foreach ((int move, string name) in moves)
                {
                    Warden.Hp = round % 2 == 0 ? Warden.MaxHp : (int)(Warden.MaxHp * 0.45f);
                    Make(move, name, Meetings[round]);
                }
            foreach ((string move, int row) in _counted.Where(static blow => blow.Value < 0).Select(static blow => blow.Key).Where(blow => !Flurries.Contains($"{Warden.EnemyData!.s_NAME} {blow.Move}")))
                _faults.Add($"{move} strikes with {row} while whoever it meets is still safe from what came before");
            (string, Vector3)[] places = [("on the floor", Floor(float.Lerp(_left, _right, Across))), .. Places().Skip(3).Select(static ledge => ($"on the {ledge.Name}", ledge.Place))];
            foreach ((int move, string name) in moves.Where(move => _marks.Contains(move.Name) && !Spreads.Contains($"{Warden.EnemyData!.s_NAME} {move.Name}")))
                foreach ((string where, Vector3 place) in places) Heeds(move, name, where, place);
            if (Idle().Any()) FightOn(moves);
            if (!Names.Any(Unmoved.ContainsKey)) Reach(moves);
            Show();
            if (_hands.Length > 0 && _holds is null && !IsExcused("hand")) _faults.Add("never holds anybody");
            Fall(moves.FirstOrDefault(move => move.Name == _holds, moves[^1]).Number);
            foreach ((int slot, SKILL_TABLE row) in Idle()) _faults.Add(_used.Contains(row.n_ID) ? $"slot {slot} ({row.n_ID}) never lands" : $"slot {slot} ({row.n_ID}) is never used");
            _faults.UnionWith(Said.Where(static line => line.StartsWith("error", StringComparison.Ordinal)));
            return _faults;
        }

        /// <summary>What should hurt and hasn't yet.</summary>
        private IEnumerable<(int Slot, SKILL_TABLE Row)> Idle() =>
            Warden.EnemyWeapons.Select((slot, i) => (i, slot.BulletData!)).Where(slot => slot.Item2 is { n_EFFECT: Hurts, f_EFFECT_X: > 0 } row && !_landed.Contains(row.n_ID) && !IsExcused($"{slot.i}"));

        private bool IsExcused(string what) => Names.Any(name => Elsewhere.Contains($"{name} {what}"));

        /// <summary>All of him, and this form alone.</summary>
        private string[] Names => [Warden.EnemyData!.s_NAME, $"{Warden.EnemyData.s_NAME} {Warden.AiState}"];

        private bool Holds => Hero.IsStun && Array.Exists(_hands, static hand => hand.IsCatching);

        private void Make(int move, string name, (float Warden, float Hero) place)
        {
            Begin(move, place);
            int before = _hits;
            bool holds = false;
            for (int picture = 0, rests = 0; picture < LongestMove && rests < ASecond; picture++)
            {
                Frames(1, Picture);
                if (Lines().Length > 0) _marks.Add(name);
                if (Moves.Now(Warden) == 0) rests++;
                StageUpdate.bIsHost = rests == 0;
                if (Holds) (_holds, holds) = (_holds ?? name, true);
                Look(name);
                Count(name);
                foreach (EnemyControllerBase helper in Called()) _calls.TryAdd(helper.EnemyID, move);
            }
            // Some go on with him in their next move.
            if (holds && !Holds && _hits == before) _faults.Add($"{name} does nothing to whom it holds");
        }

        /// <summary>Each blow is counted when it is over.</summary>
        private void Count(string move)
        {
            CollideBullet[] now = [.. Warden.SceneObject.GetAllBelow<CollideBullet>().Where(box => box.IsActivate && box.GetBulletData is { n_EFFECT: Hurts } row && row != Warden.EnemyWeapons[0].BulletData)];
            if (Hero.IsInvincible)
                foreach (CollideBullet box in now.Where(Meets)) _blows.TryAdd(box.GetBulletData.n_ID, false);
            foreach ((int row, bool lands) in _blows.Where(blow => !Array.Exists(now, box => box.GetBulletData.n_ID == blow.Key)).ToArray())
            {
                _counted[(move, row)] = _counted.GetValueOrDefault((move, row)) + (lands ? 1 : -1);
                _blows.Remove(row);
            }
        }

        private bool Meets(CollideBullet box)
        {
            if (box.SceneObject.Get<Collider2D>() is not { } area) return false;
            (Bounds blow, Bounds hero) = (area.Bounds, Hero.Controller.Collider2D.Bounds);
            return blow.Min.X < hero.Max.X && hero.Min.X < blow.Max.X && blow.Min.Y < hero.Max.Y && hero.Min.Y < blow.Max.Y;
        }

        private void Begin(int move, (float Warden, float Hero) place, float? height = null)
        {
            Settle();
            foreach (CatchPlayerTool hand in _hands) hand.ReleaseTarget();
            Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(float.Lerp(_left, _right, place.Warden) * 1000) });
            Hero.Controller.SetLogicPosition(new(new Vector3(float.Lerp(_left, _right, place.Hero), height ?? BossController.RoomAround(Warden).Min.Y, 0)));
            Hero.Velocity = VInt3.zero;
            do Frames(2, Picture);
            while (Lines().Length > 0);
            (Warden.Target, Warden.TargetPos) = (Hero, Hero.Controller.LogicPosition);
            Warden.UpdateStatus(move, "", null);
        }

        /// <summary>The lines that announce something now, from end to end.</summary>
        private static (Vector2 From, Vector2 To)[] Lines() => [.. from mark in ((List<FxBase>)Effects.GetValue(FxManager.Instance)!).OfType<psSwingTarget>()
                                                                    where mark.SceneObject.IsOnInHierarchy && mark.Line_Object.SceneObject.Get<LineRenderer>() is { Count: 2 }
                                                                    let end = mark.Transform.ToWorld(mark.Line_Object.SceneObject.Get<LineRenderer>()![1])
                                                                    select (new Vector2(mark.Transform.Position.X, mark.Transform.Position.Y), new Vector2(end.X, end.Y))];

        /// <summary>Somebody stands still in a corner or on a ledge. Of the moves that the Warden chooses for him one at least hits, and not only his touch.</summary>
        private void Reach((int Number, string Name)[] moves)
        {
            HashSet<float> heights = [];
            foreach ((string name, Vector3 place) in Places().Where(place => place.Name is "left" or "right" || place.Name != "middle" && heights.Add(MathF.Round(place.Place.Y))))
            {
                Settle();
                int before = 0;
                List<string> chosen = [];
                // From the far end hardly anything reaches so far, and nobody sees him there.
                Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)((_left + _right) * 500) });
                Warden.Hp = Warden.MaxHp;
                (_blowsHit, _isStill) = (0, true);
                // Who has shown enough to be judged by it has all his chances.
                for (int picture = 0; (picture < LongestStay || chosen.Count >= Some && picture < 2 * LongestStay) && chosen.Count < Chances && _blowsHit == 0; picture++)
                {
                    StageUpdate.bIsHost = true;
                    if (!Hero.IsStun)
                    {
                        Hero.Controller.SetLogicPosition(new(place));
                        Hero.Velocity = VInt3.zero;
                    }
                    Frames(1, Tick);
                    int now = Moves.Now(Warden);
                    if (now != before && before == 0) chosen.Add(moves.FirstOrDefault(move => move.Number == now).Name);
                    before = now;
                }
                _isStill = false;
                if (_blowsHit == 0 && chosen.Count >= Some) _faults.Add($"hits nobody who stands at \"{name}\", with {string.Join(", ", chosen)}");
            }
        }

        /// <summary>Somebody stands in the middle, where the picture shows least of the room. Most of what hits him comes from somebody whom he has just seen, along a line, or as a shot that he sees in time.</summary>
        private void Show()
        {
            Settle();
            Warden.Hp = Warden.MaxHp;
            (_blowsHit, _isStill) = (0, true);
            Vector3 place = Floor((_left + _right) / 2);
            Queue<bool> seen = [];
            int unseen = 0, flies = 0;
            for (int tick = 0, hits = 0; tick < LongestStay; tick++)
            {
                StageUpdate.bIsHost = true;
                if (!Hero.IsStun)
                {
                    Hero.Controller.SetLogicPosition(new(place));
                    Hero.Velocity = VInt3.zero;
                }
                Frames(1, Tick);
                flies = Fight.Now.Bullets.Exists(shot => shot is BasicBullet { bIsEnd: false } && IsInPicture(shot.Transform.Position.X)) ? flies + 1 : 0;
                seen.Enqueue(flies > InTime || !Warden.VanishStatus && IsInPicture(Warden.Transform.Position.X) || Called().Any(helper => IsInPicture(helper.Transform.Position.X))
                    || Lines().Any(line => IsInPicture(Math.Clamp(place.X, MathF.Min(line.From.X, line.To.X), MathF.Max(line.From.X, line.To.X)))));
                if (_blowsHit > hits && !seen.Contains(true) && !IsGuests(LastRow)) unseen++;
                hits = _blowsHit;
                if (seen.Count == Notice) seen.Dequeue();
            }
            _isStill = false;
            if (unseen > Some && 2 * unseen > _blowsHit) _faults.Add($"hits from outside the picture, {unseen} of {_blowsHit} times");

            bool IsInPicture(float x) => MathF.Abs(x - place.X) < InPicture;
        }

        /// <summary>Some things come only to those who move, who have got behind him, or who stand on a ledge, wherever a stage may have one. So he fights by himself, and does all he can in turn, while the hero is now here, now there.</summary>
        private void FightOn((int Number, string Name)[] moves)
        {
            Settle();
            float floor = BossController.RoomAround(Warden).Min.Y;
            Vector3 place = default;
            for (int picture = 0, made = 0; picture < LongestFight && Idle().Any(); picture++)
            {
                (int round, int into, int beat) = (picture / Stays, picture % Stays, picture % ASecond);
                var way = (Way)(round % 5);
                if (into == 0)
                {
                    Warden.Hp = (int)(Warden.MaxHp * Shares[round / 5 % Shares.Length]);
                    float x = way switch { Way.Over => Warden.Transform.Position.X, Way.Behind => Warden.Transform.Position.X - 3 * (int)Warden.direction, _ => float.Lerp(_left, _right, round * 0.618f % 1) };
                    place = new(Math.Clamp(x, _left + 1, _right - 1), floor + (way is Way.Over or Way.OnLedge ? 1 + round % Highest : 0), 0);
                }
                if (!Hero.IsStun && (into == 0 || way is Way.Over or Way.OnLedge))
                {
                    Hero.Controller.SetLogicPosition(new(place));
                    Hero.Velocity = VInt3.zero;
                }
                Keyboard.Feed("Left", way == Way.Walks && beat < ASecond / 2);
                Keyboard.Feed("Right", way == Way.Walks && beat >= ASecond / 2);
                Keyboard.Feed("S", way == Way.Jumps && beat < ASecond / 2);
                StageUpdate.bIsHost = true;
                if (round / 5 % 2 == 1 && Moves.Now(Warden) == 0 && beat == 0) Warden.UpdateStatus(moves[made++ % moves.Length].Number, "", null);
                Frames(1, Picture);
            }
            LetGo();
        }

        /// <summary>Where the hero is, or what he does.</summary>
        private enum Way { Over, Behind, Walks, Jumps, OnLedge }

        /// <summary>From the nearest part of the hero to a place, or to a line.</summary>
        private float Away(Vector2 place)
        {
            Vector3 feet = Hero.Transform.Position;
            return Vector2.Distance(place, new(feet.X, Math.Clamp(place.Y, feet.Y, feet.Y + Tall)));
        }

        private float Away((Vector2 From, Vector2 To) line) => Enumerable.Range(0, Parts + 1).Min(part => Away(Vector2.Lerp(line.From, line.To, (float)part / Parts)));

        /// <summary>On a line one is hit, and whoever is away from all lines isn't, until another one comes or he does something else: also who goes as soon as he sees it, to whichever side.</summary>
        private void Heeds(int move, string name, string where, Vector3 place)
        {
            if (Announced(move, place) is not { } lines) return;
            if (!IsMeant(lines)) StaysAway(0);
            else
            {
                // Any blow may miss for once.
                if (!IsHit() && Announced(move, place) is { } again && IsMeant(again) && !IsHit()) _faults.Add($"{name} hits nobody on its line {where}");
                foreach (int side in (int[])[-1, 1])
                    if (place.X + side * Beside > _left + Edge && place.X + side * Beside < _right - Edge && Announced(move, place) is { } next)
                    {
                        lines = next;
                        StaysAway(side);
                    }
            }

            void StaysAway(int side)
            {
                Hero.Controller.SetLogicPosition(Hero.Controller.LogicPosition + new VInt3(new Vector3(side * Beside, 0, 0)));
                Frames(1, Picture);
                int hits = _hits;
                if (!Array.TrueForAll(lines, line => Away(line) > Free)) return;
                for (int picture = 0; picture < 2 * ASecond && _hits == hits && Moves.Now(Warden) is var now && (now == move || now == 0) && !Lines().Except(lines).Any(); picture++) Frames(1, Picture);
                if (_hits > hits) _faults.Add($"{name} hits whoever is away from its lines {where}");
            }
        }

        /// <summary>He makes a move from the far end for somebody who stands there, until lines show; none for moves without any.</summary>
        private (Vector2 From, Vector2 To)[]? Announced(int move, Vector3 place)
        {
            float at = (place.X - _left) / (_right - _left);
            Begin(move, (at > 0.5f ? Near : 1 - Near, at), place.Y);
            for (int picture = 0; picture < LongestMove; picture++)
            {
                Frames(1, Picture);
                if (Lines() is { Length: > 0 } lines) return lines;
            }
            return null;
        }

        private bool IsMeant((Vector2 From, Vector2 To)[] lines) => Array.Exists(lines, line => Away(line) < Marked);

        /// <summary>Before he has rested for a while.</summary>
        private bool IsHit()
        {
            int hits = _hits;
            for (int picture = 0, rests = 0; picture < LongestMove && rests < 2 * ASecond && _hits == hits; picture++, Frames(1, Picture))
                if (Moves.Now(Warden) == 0)
                {
                    rests++;
                    StageUpdate.bIsHost = false;
                }
            return _hits > hits;
        }

        /// <summary>He falls in the middle of a move, with all his helpers around him; whoever has a hand, while he holds somebody.</summary>
        private void Fall(int move)
        {
            Begin(move, Meetings[0]);
            foreach ((int kind, int calls) in _calls)
            {
                if (Called().Any(helper => helper.EnemyID == kind)) continue;
                Warden.UpdateStatus(calls, "", null);
                for (int picture = 0; picture < LongestMove && !Called().Any(helper => helper.EnemyID == kind); picture++) Frames(1, Picture);
            }
            if (Moves.Now(Warden) != move) Warden.UpdateStatus(move, "", null);
            int hits = _hits;
            for (int picture = 0; picture < LongestMove && !Hero.IsStun && (_holds is not null || _hits == hits); picture++) Frames(1, Picture);
            EnemyControllerBase[] all = [.. Called()];
            Warden.Kill();
            // The stage is slow now.
            for (int end = GameLogicUpdateManager.GameFrame + 2; GameLogicUpdateManager.GameFrame < end;) Frames(1, Picture);
            hits = _hits;
            if (Called().FirstOrDefault() is { } helper) _faults.Add($"{helper.EnemyData!.s_NAME} fights on when he has fallen");
            if (Hero.IsStun && !Hero.LockInput) _faults.Add("holds somebody when he has fallen");
            if (Lines().Length > 0) _faults.Add("announces something when he has fallen");
            if (WallJumpLock.IsOn) _faults.Add("locks the walls when he has fallen");
            if (Fight.Now.Bullets.Find(shot => !shot.bIsEnd && shot.refPBMShooter?.SOB is EnemyControllerBase by && (by == Warden || all.Contains(by))) is { } left) _faults.Add($"leaves {left.GetBulletData.n_ID} in the air when he has fallen");
            for (int picture = 0; picture < 5 * ASecond && !PracticeFixture.IsAtRest(Hero); picture++) Frames(1, Picture);
            float place = Hero.Transform.Position.X;
            Frames(3 * ASecond, Picture);
            if (_hits > hits) _faults.Add("hurts somebody when he has fallen");
            if (MathF.Abs(Hero.Transform.Position.X - place) > Edge) _faults.Add("moves somebody when he has fallen");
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
            foreach (EnemyControllerBase helper in Called())
                if (helper is { IsInvincible: true, Controller.Collider2D.ComponentEnabled: true } && helper.SceneObject.Layer == Layers.Number("Enemy")) _faults.Add($"{helper.EnemyData!.s_NAME} stops shots that can't hurt it after {move}");
            foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
                if (entry.mEnemy is { InGame: true, AllowAutoAim: true, IsBoss: false } helper && helper != Warden)
                    if ((_outside[helper] = helper.AimPosition.X < _left - Edge || helper.AimPosition.X > _right + Edge ? _outside.GetValueOrDefault(helper) + 1 : 0) == LongOutside) _faults.Add($"{helper.EnemyData!.s_NAME} stays outside the room after {move}");
        }
    }
}

[Trait("takes", "60 s")]
public sealed class FirstWardenLawTests() : WardenLaws(0);
[Trait("takes", "45 s")]
public sealed class SecondWardenLawTests() : WardenLaws(1);
[Trait("takes", "40 s")]
public sealed class ThirdWardenLawTests() : WardenLaws(2);
[Trait("takes", "55 s")]
public sealed class FourthWardenLawTests() : WardenLaws(3);
