using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Each Warden in his own stage: what he does, where he hits, how one gets away, and how the fight ends.</summary>
public sealed class WardenMeasure
{
    [Fact(Explicit = true)]
    public void Wardens()
    {
        foreach ((MOB_TABLE warden, STAGE_TABLE stage) in Session.All())
        {
            if (!Measured.IsWanted($"{warden.s_NAME} in {stage.n_ID}") || !Measured.IsMine()) continue;
            try
            {
                // What he is made to do for the second table would go on in the fight.
                object[] end;
                using (var session = new Session()) end = session.Duel(warden, stage);
                using (var session = new Session()) session.Measure(warden, stage, end);
            }
            catch (Exception e) when (e is TimeoutException or NullReferenceException or InvalidOperationException or ArgumentException) { Measured.Row("fights", warden.n_ID, warden.s_NAME, stage.n_ID, e.Message); }
        }
    }

    /// <summary>A game of its own for each.</summary>
    private sealed class Session : WardenStageFixture
    {
        private const int Second = 20, StageTime = 36_000, Minute = 60 * Second, Bout = 40 * Second, Stays = 4 * Second, Lasting = Second, LongestMove = 15 * Second, Repeats = 14, ShortStep = 8, Begins = 4, LongStep = 15;
        private const float Head = 1.8f, Meets = 5, LongestFight = 240, Hurried = 0.45f, Soon = 0.45f, Wide = 1.2f, Above = 0.8f, Close = 2, Reached = 3.5f;

        /// <summary>What the hero does when a move begins.</summary>
        private enum Answer { Stands, Ducks, StepsAside, WalksAway, RunsAbout, Jumps, DashesAway, DashesThrough }

        /// <summary>Ticks after which he does it.</summary>
        private static readonly int[] Sooner = [6, 14, 20, 26];
        /// <summary>Ticks after which he turns round when he runs about.</summary>
        private static readonly int[] Stretches = [20, 35, 50, 70];

        /// <summary>How often a move hurts whoever answers like that, and whoever learns its answer.</summary>
        private readonly Dictionary<int, string[]> _moves = [];
        /// <summary>How often he chose it in two minutes, and how often at most one after the other.</summary>
        private readonly Dictionary<int, (int Times, int InARow)> _chosen = [];
        /// <summary>Those that follow his rest. All others are parts of them.</summary>
        private readonly HashSet<int> _decided = [];
        /// <summary>What he has done for somebody who stood still for a minute.</summary>
        private readonly HashSet<int> _later = [];
        private Dictionary<int, string> _names = [];
        private int _power, _holds, _turnedAt;
        private bool _hasPassed, _turns;
        private string _dashes = "";
        private float _atX;
        /// <summary>What he strikes with or has thrown, and where it was a tick ago.</summary>
        private readonly Dictionary<BulletBase, float> _boxes = [];

        private void Go(MOB_TABLE who, STAGE_TABLE stage, bool alone)
        {
            Begin(LevelFor(stage));
            Raise(stage.n_CP);
            _power = Player.GetBattlePower();
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = StageTime;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID], who, alone);
        }

        /// <summary>How the tourist does, and how strong he is.</summary>
        public object[] Duel(MOB_TABLE row, STAGE_TABLE stage)
        {
            Go(row, stage, alone: false);
            double time = Battle(fights: true, LongestFight);
            return [$"{_power}/{stage.n_CP}", Warden.Hp <= 0 ? "wins" : Hero.Hp <= 0 ? "loses" : "nobody falls", $"{time:0}", $"{100L * Math.Max(0, Hero.Hp) / Hero.MaxHp}%", $"{100L * Math.Max(0, Warden.Hp) / Warden.MaxHp}%"];
        }

        public void Measure(MOB_TABLE row, STAGE_TABLE stage, object[] end)
        {
            Go(row, stage, alone: true);
            Hero.MaxHp = Strong;
            _names = Moves.Of(Warden).ToDictionary(move => move.Number, move => move.Name);

            List<(string Name, Vector3 Place)> places = Places();
            Watch([.. places.Select(static place => place.Place)]);
            List<string> hits = [];
            foreach ((string name, Vector3 place) in places) hits.Add(FormattableString.Invariant($"{name} {Stand(place)}"));
            foreach (int move in _decided)
            {
                _moves[move] = [.. Enum.GetValues<Answer>().Select(answer => $"{Sooner.Count(reacts => Hurts(move, answer, reacts))}/{Sooner.Length}"), ""];
                float at = Warden.Transform.Position.X;
                _moves[move][^1] = Learn(move, at, at < Ends().Left / 2 + Ends().Right / 2 ? at + Meets : at - Meets, out _)?.ToString() ?? "never";
            }

            Measured.Row("fights", [row.n_ID, row.s_NAME, stage.n_ID, .. end, string.Join(", ", hits)]);
            foreach (int move in _names.Keys.Union(_moves.Keys))
            {
                (int times, int inARow) = _chosen.GetValueOrDefault(move);
                Measured.Row("moves", [row.n_ID, row.s_NAME, _names.GetValueOrDefault(move, $"{move}"), times == 0 && _later.Contains(move) ? "later" : times, inARow, .. _moves.GetValueOrDefault(move, [])]);
            }
        }

        /// <summary>
        /// Counts what he chooses in three fights of forty seconds. In the first half of each the hero is elsewhere every few seconds, then he stays, each time at another place.
        /// </summary>
        private void Watch(Vector3[] places)
        {
            int blow = Warden.MaxHp / (Bout / Second);
            for ((int tick, int move, int last, int row) = (0, Moves.Now(Warden), 0, 0); tick < 3 * Bout; tick++)
            {
                if (tick % Stays == 0 && tick % Bout < Bout / 2) Bring(places[(tick / Stays + tick / Bout) % places.Length]);
                if (Warden.Hp <= blow) Warden.Hp = Warden.MaxHp;
                if (tick % Second == 0 && !Warden.IsInvincible) Warden.Hurt(new() { dmg = blow });
                int before = move;
                move = Moves.Now(Warden);
                if (before == 0 && move != 0) _decided.Add(move);
                if (move != before && move != 0)
                {
                    (last, row) = (move, move == last ? row + 1 : 1);
                    (int times, int most) = _chosen.GetValueOrDefault(move);
                    _chosen[move] = (times + 1, Math.Max(most, row));
                }
                Hero.Hp = Strong;
                Frames(1, Tick);
            }
        }

        /// <summary>Hits in a minute on somebody who stands there; half of it is the fight's second half.</summary>
        private int Stand(Vector3 place)
        {
            Bring(place);
            int hits = 0;
            for ((int tick, int move, int health) = (0, Moves.Now(Warden), Strong); tick < Minute; tick++)
            {
                if (tick % (Minute / 2) == 0) Warden.Hp = (int)(Warden.MaxHp * (tick == 0 ? 1 : Hurried));
                int before = move;
                move = Moves.Now(Warden);
                _later.Add(move);
                if (before == 0 && move != 0) _decided.Add(move);
                if (MathF.Abs(Hero.Transform.Position.X - place.X) + MathF.Abs(Hero.Transform.Position.Y - place.Y) > Step && PracticeFixture.IsAtRest(Hero)) Bring(place);
                Hero.Hp = health;
                Frames(1, Tick);
                if (Hero.Hp < health) hits++;
            }
            return hits;
        }

        /// <summary>He makes a move by itself, for somebody so far away, who answers sooner or later. Whether that hurt.</summary>
        private bool Hurts(int move, Answer answer, int reacts)
        {
            LetGo();
            Settle();
            Arena room = BossController.RoomAround(Warden);
            float at = Warden.Transform.Position.X;
            int side = at < room.Center.X ? 1 : -1, now = move;
            Bring(Floor(Math.Clamp(at + side * Meets, room.Min.X + Margin, room.Max.X - Margin)));
            // Whoever was let out of a box comes from there.
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
                if (foe.mEnemy is ICutlery) foe.mEnemy.Controller.SetLogicPosition(Warden.Controller.LogicPosition);
            Warden.TargetPos = Hero.Controller.LogicPosition;
            (Warden.Target, Hero.Hp, _holds, _hasPassed, _turns, _turnedAt, _dashes) = (Hero, Strong, 0, false, false, 0, "");
            Warden.UpdateStatus(move, "", null);
            for (int rests = 0, tick = 0, lasts = 0; rests < Lasting && lasts < LongestMove && Hero.Hp >= Strong; tick++, lasts++)
            {
                int before = now;
                now = Moves.Now(Warden);
                if (now == 0) rests++;
                // What he goes on with, and also does by itself, is answered by itself.
                if (now != before && _decided.Contains(now)) (side, tick, _holds, _hasPassed, _turns, _turnedAt) = (Hero.Transform.Position.X > Warden.Transform.Position.X ? 1 : -1, 0, 0, false, false, 0);
                StageUpdate.bIsHost = rests == 0;
                // He jumps late over whoever is wide, and dashes in time.
                float? threat = Threat(answer == Answer.Jumps ? Soon / 2 : Soon);
                if (answer == Answer.Jumps) JumpOver(tick == reacts || threat is not null);
                else if (answer == Answer.DashesThrough && _hasPassed) DashThrough(threat);
                else if (answer == Answer.RunsAbout) RunAbout(tick - Sooner[0], Stretches[Array.IndexOf(Sooner, reacts)], side);
                else if (answer == Answer.StepsAside) StepAside(tick - Sooner[0], Array.IndexOf(Sooner, reacts), side);
                else if (tick >= reacts) Act(answer, tick - reacts, side, reacts == Sooner[^1] || reacts == Sooner[0] ? Reached : Close);
                Frames(1, Tick);
            }
            return Hero.Hp < Strong;
        }

        /// <summary>A short or a longer step away from him, or toward him, and he stands there.</summary>
        private static void StepAside(int tick, int step, int side)
        {
            string key = step < 2 == side > 0 ? "Right" : "Left";
            Keyboard.Feed(key, tick >= 0 && tick < (step % 2 == 0 ? ShortStep : LongStep));
        }

        /// <summary>Away from him, back, and so on.</summary>
        private static void RunAbout(int tick, int stretch, int side)
        {
            bool goesRight = tick / stretch % 2 == 0 == side > 0;
            Keyboard.Feed("Right", tick >= 0 && goesRight);
            Keyboard.Feed("Left", tick >= 0 && !goesRight);
        }

        private void Act(Answer answer, int tick, int side, float close)
        {
            if (answer == Answer.Ducks) Keyboard.Feed("Down", true);
            if (answer is Answer.Stands or Answer.Ducks) return;
            bool through = answer == Answer.DashesThrough;
            // At the end of the room he turns round.
            if (answer == Answer.WalksAway && tick > _turnedAt + Begins && Hero.Transform.Position.X == _atX) (_turns, _turnedAt) = (!_turns, tick);
            Keyboard.Feed((through || _turns ? -side : side) > 0 ? "Right" : "Left", answer != Answer.DashesAway || tick < Repeats);
            Keyboard.Feed((through || _turns ? -side : side) > 0 ? "Left" : "Right", false);
            _atX = Hero.Transform.Position.X;
            // Past a Warden he dashes from near, or from where he would be reached.
            if (_holds <= 0 && (through ? (Hero.Transform.Position.X - Warden.Transform.Position.X) * side is var away && away > 0 && away < close : answer == Answer.DashesAway && tick == 0)) _holds = Repeats;
            Keyboard.Feed("D", _holds-- > 0);
            _hasPassed = through && _holds == 0;
        }

        /// <summary>Whoever has been dashed through comes back: again, toward where he comes from.</summary>
        private void DashThrough(float? from)
        {
            if (_holds <= 0 && from is { } x) (_holds, _dashes) = (Repeats, x > Hero.Transform.Position.X ? "Right" : "Left");
            foreach (string key in new[] { "Right", "Left" }) Keyboard.Feed(key, _holds > 0 && key == _dashes);
            Keyboard.Feed("D", _holds-- > 0);
        }

        /// <summary>Once because he has seen the move begin, and from then on over every shot and everybody who comes near.</summary>
        private void JumpOver(bool now)
        {
            if (now && _holds < 0 && Hero.Motion.Stands) _holds = Repeats / 2;
            Keyboard.Feed("S", _holds-- > 0);
        }

        /// <summary>From where a shot or somebody comes who will soon be here.</summary>
        private float? Threat(float soon)
        {
            Vector3 here = Hero.AimPosition;
            float? from = null;
            foreach (BulletBase shot in Fight.Now.Bullets)
                if (shot is BasicBullet { bIsEnd: false } one) Watch(Passes(one), Speed(shot) == 0 ? 0 : shot.Direction.X * shot.GetBulletData!.n_SPEED, 0);
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
                if (foe.mEnemy is { Hp: > 0 } one) Watch(one.Transform.Position + Soon * one.Motion.Velocity.vec3 with { X = 0 }, one.Motion.Velocity.x / 1000f, Wide);
            foreach (CollideBullet box in Warden.SceneObject.GetAllBelow<CollideBullet>())
                if (Speed(box) is var speed && box.IsActivate) Watch(box.Transform.Position, speed, Wide);
            return from;

            // Some hang in the air for a while.
            float Speed(BulletBase one)
            {
                float x = one.Transform.Position.X, before = _boxes.GetValueOrDefault(one, x);
                _boxes[one] = x;
                return (x - before) / Tick;
            }

            // As high as it will be when it is here.
            Vector3 Passes(BasicBullet shot)
            {
                Vector3 at = shot.Transform.Position;
                return shot.Direction.X == 0 ? at : at with { Y = at.Y + MathF.Abs((here.X - at.X) / shot.Direction.X) * shot.Direction.Y };
            }

            void Watch(Vector3 place, float speed, float wide)
            {
                if ((here.X - place.X) * speed > 0 && MathF.Abs(here.X - place.X) - wide < (wide > 0 ? soon : Soon) * MathF.Abs(speed) && here.Y - place.Y is > -Above and < Head) from = place.X;
            }
        }

        private void Bring(Vector3 place)
        {
            Hero.Controller.SetLogicPosition(new(place));
            Hero.Velocity = VInt3.zero;
        }
    }
}
