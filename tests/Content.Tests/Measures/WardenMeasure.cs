using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Each Warden in his own stage: what he does, where he hits, how one gets away, and how the fight ends.</summary>
public sealed class WardenMeasure
{
    [Fact(Explicit = true)]
    public void Wardens()
    {
        foreach ((MOB_TABLE warden, STAGE_TABLE stage) in Session.All())
        {
            if (!Measured.IsWanted(warden.s_NAME) || !Measured.IsMine()) continue;
            using var session = new Session();
            try { session.Measure(warden, stage); }
            catch (Exception e) when (e is TimeoutException or NullReferenceException or InvalidOperationException or ArgumentException) { Measured.Row("fights", warden.n_ID, warden.s_NAME, stage.n_ID, e.Message); }
        }
    }

    /// <summary>A game of its own for each.</summary>
    private sealed class Session : WardenStageFixture
    {
        private const int Second = 20, StageTime = 36_000, Strong = 100_000_000, Minute = 60 * Second, Reacts = 6, Repeats = 14, MostSteps = 150, Cloths = 100001, Level = 350, FirstPower = 3160;
        private const float FrameTime = 200 / 4096f, Step = 0.5f, Margin = 1.2f, Head = 1.8f, Meets = 5, LongestFight = 240, Hurried = 0.45f;

        /// <summary>What the hero does when a move begins.</summary>
        private enum Answer { Stands, WalksAway, Jumps, DashesAway, DashesThrough }

        /// <summary>Statuses that are no moves.</summary>
        private static readonly string[] Others = ["Hurt", "IdleWaitNet"];

        /// <summary>How often a move came while he answered like that, and how often it hurt him.</summary>
        private readonly Dictionary<int, (int Uses, int Hurts)[]> _moves = [];
        private readonly Dictionary<int, int> _chosen = [];
        private Dictionary<int, string> _names = [];
        private Vector3 _place;
        private int _power, _minutes;

        /// <summary>The first stage of each.</summary>
        public static (MOB_TABLE, STAGE_TABLE)[] All()
        {
            using var session = new Session();
            session.Start();
            return [.. from stage in Data.STAGE_TABLE_DICT.Values
                       orderby stage.n_ID
                       from id in stage.w_BOSS_INTRO.Split(',')
                       let warden = int.TryParse(id, out int boss) ? Data.MOB_TABLE_DICT.GetValueOrDefault(boss) : null
                       where warden is not null
                       group (warden, stage) by (warden.s_MODEL, warden.s_AI) into same
                       select same.First()];
        }

        public void Measure(MOB_TABLE row, STAGE_TABLE stage)
        {
            Begin(Math.Clamp((stage.n_CP - FirstPower) / Level, Math.Max(1, stage.n_RANK), 60));
            Raise(stage.n_CP);
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = StageTime;
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID]);
            int health = Hero.MaxHp;
            Hero.MaxHp = Strong;
            _names = Moves.Of(Warden).ToDictionary(move => move.Number, move => move.Name);

            List<string> hits = [];
            foreach ((string name, Vector3 place) in Places()) hits.Add(FormattableString.Invariant($"{name} {Stand(place)}"));
            for (Answer answer = Answer.WalksAway; answer <= Answer.DashesThrough; answer++) Try(answer);

            LetGo();
            Hero.MaxHp = Hero.Hp = health;
            Warden.Hp = Warden.MaxHp;
            double time = Battle(fights: true, LongestFight);
            object[] end = [Warden.Hp <= 0 ? "wins" : Hero.Hp <= 0 ? "loses" : "nobody falls", $"{time:0}", $"{100L * Math.Max(0, Hero.Hp) / health}%", $"{100L * Math.Max(0, Warden.Hp) / Warden.MaxHp}%"];
            Measured.Row("fights", [row.n_ID, row.s_NAME, stage.n_ID, $"{_power}/{stage.n_CP}", .. end, string.Join(", ", hits)]);
            foreach (int move in _names.Keys.Union(_moves.Keys))
            {
                string name = _names.GetValueOrDefault(move, $"{move}");
                if (Others.Contains(name)) continue;
                Measured.Row("moves", [row.n_ID, row.s_NAME, name, _chosen.GetValueOrDefault(move), .. _moves.TryGetValue(move, out var answers) ? answers.Select(a => a.Uses == 0 ? "-" : $"{a.Hurts}/{a.Uses}") : []]);
            }
        }

        /// <summary>Both weapons rise until the player is as strong as the stage asks for.</summary>
        private void Raise(int power)
        {
            Give(RewardType.Item, Cloths, 100_000);
            Give(RewardType.Item, 1, 10_000_000);
            for (int step = 1; step < MostSteps && Player.GetBattlePower() < power; step++)
                foreach (int weapon in new[] { Me.MainWeaponID, Me.SubWeaponID })
                    if (weapon > 0) Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = Cloths, Amount = step }] });
            _power = Player.GetBattlePower();
        }

        /// <summary>The floor at both ends and in the middle of what the picture shows of his room, and all ledges.</summary>
        private List<(string Name, Vector3 Place)> Places()
        {
            Arena room = BossController.RoomAround(Warden);
            (float left, float right) = (room.Min.X, room.Max.X);
            if (Hero.SceneObject.Get<LockRangeObj>() is { } range) (left, right) = (Math.Max(left, range.vLockLR.X), Math.Min(right, range.vLockLR.Y));
            List<(string, Vector3)> places = [("left", On(left + Margin)), ("middle", On((left + right) / 2)), ("right", On(right - Margin))];
            List<Vector2> tops = [];
            for (float x = left + Step; x < right; x += Step)
                for (float y = room.Min.Y + 12; Physics2D.Ray(new(x, y), -Vector2.UnitY, y - room.Min.Y, Layers.Mask("Block", "SemiBlock")) is { Found: true } top && top.Point.Y > room.Min.Y + Step; y = top.Point.Y - Step)
                    if (!Physics2D.Ray(new(x, top.Point.Y + 0.1f), Vector2.UnitY, Head, Layers.Mask("Block")).Found) tops.Add(top.Point);
            foreach (IGrouping<int, Vector2> height in tops.GroupBy(top => (int)MathF.Round(top.Y * 4)))
            {
                List<Vector2> ledge = [];
                foreach (Vector2 top in height.Append(new(float.MaxValue, 0)))
                {
                    if (ledge.Count > 0 && top.X - ledge[^1].X > 1.5f * Step)
                    {
                        if (ledge.Count > 1) places.Add((FormattableString.Invariant($"ledge at {ledge[ledge.Count / 2].X - left:0},{ledge[0].Y - room.Min.Y:0}"), new(ledge[ledge.Count / 2], 0)));
                        ledge.Clear();
                    }
                    ledge.Add(top);
                }
            }
            return places;

            Vector3 On(float x) => new(x, Physics2D.Ray(new(x, room.Min.Y + 1.5f), -Vector2.UnitY, 6, Layers.Mask("Block")) is { Found: true } floor ? floor.Point.Y : room.Min.Y, 0);
        }

        /// <summary>Hits in a minute on somebody who stands there; half of it is the fight's second half.</summary>
        private int Stand(Vector3 place)
        {
            _place = place;
            Bring(place);
            int hits = 0;
            Watch(Answer.Stands, (_, _) =>
            {
                if (MathF.Abs(Hero.Transform.Position.X - place.X) + MathF.Abs(Hero.Transform.Position.Y - place.Y) > Step && PracticeFixture.IsAtRest(Hero)) Bring(place);
            }, () => hits++);
            return hits;
        }

        /// <summary>For a minute the hero answers each move in the same way, from the same distance.</summary>
        private void Try(Answer answer)
        {
            Arena room = BossController.RoomAround(Warden);
            int side = 1;
            Watch(answer, (tick, move) =>
            {
                if (tick == 0)
                {
                    LetGo();
                    if (move == 0) return;
                    float at = Warden.Transform.Position.X;
                    side = at < room.Center.X ? 1 : -1;
                    Bring(new(Math.Clamp(at + side * Meets, room.Min.X + Margin, room.Max.X - Margin), _place.Y, 0));
                }
                if (move == 0 || tick < Reacts) return;
                bool away = answer is Answer.WalksAway or Answer.DashesAway;
                if (answer != Answer.Jumps) Keyboard.Feed((away ? side : -side) > 0 ? "Right" : "Left", answer == Answer.WalksAway || tick < Reacts + Repeats);
                else Keyboard.Feed("S", (tick - Reacts) % Repeats < Repeats / 2);
                if (answer is Answer.DashesAway or Answer.DashesThrough) Keyboard.Feed("D", tick < Reacts + Repeats);
            }, null);
            LetGo();
        }

        private void Bring(Vector3 place)
        {
            Hero.Controller.SetLogicPosition(new(place));
            Hero.Velocity = VInt3.zero;
        }

        private void Watch(Answer answer, Action<int, int> act, Action? hurt)
        {
            (int move, int since, bool hurts) = (Moves.Now(Warden), 0, true);
            for (int tick = 0, health = Hero.Hp; tick < Minute; tick++, since++)
            {
                if (tick % (Minute / 2) == 0) Warden.Hp = (int)(Warden.MaxHp * (tick == 0 ? 1 : Hurried));
                int now = Moves.Now(Warden);
                if (now != move)
                {
                    (since, move) = (0, now);
                    if (now != 0)
                    {
                        if (!_moves.TryGetValue(now, out var counts)) _moves[now] = counts = new (int, int)[(int)Answer.DashesThrough + 1];
                        counts[(int)answer].Uses++;
                        hurts = false;
                        if (_minutes < 2) _chosen[now] = _chosen.GetValueOrDefault(now) + 1;
                    }
                }
                act(since, move);
                Hero.Hp = health = Strong;
                Frames(1, FrameTime);
                if (Hero.Hp >= health) continue;
                hurt?.Invoke();
                if (!hurts && move != 0) _moves[move][(int)answer].Hurts++;
                hurts = true;
            }
            _minutes++;
        }
    }
}
