using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Each Warden against somebody as strong as his stage asks for: one who stands where the fight began, one who runs to and fro, one who gets out of the way. All hold the key to shoot, and their wounds are counted and heal.</summary>
public sealed class DuelMeasure
{
    [Fact(Explicit = true)]
    public void Duels()
    {
        foreach ((MOB_TABLE warden, STAGE_TABLE stage) in Session.All(everywhere: Measured.AsksForStages))
        {
            if (!Measured.IsWanted($"{warden.s_NAME} in {stage.n_ID}") || !Measured.IsMine()) continue;
            List<object> row = [warden.n_ID, warden.s_NAME, stage.n_ID];
            foreach (Fighter.Way how in Enum.GetValues<Fighter.Way>())
            {
                try
                {
                    using var session = new Session();
                    row.AddRange(session.Run(warden, stage, how));
                }
                catch (Exception e) when (e is TimeoutException or NullReferenceException or InvalidOperationException or ArgumentException) { row.AddRange(["-", "-", "-", "-", "-", "-", "-"]); }
            }
            Measured.Row("duels", [.. row]);
        }
    }

    private sealed class Session : WardenStageFixture
    {
        /// <summary>Seconds: so long a fight lasts at most, and so long the next Warden may stay away.</summary>
        private const float Longest = 300, Between = 15;
        private const float Body = 0.8f;
        /// <summary>The level of the first sets.</summary>
        private const int FirstGear = 6;
        private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("VARNO_SEED") ?? "1");
        /// <summary>Whoever asks for it sends somebody in gear: his level, the set, how far it is hammered, and his power unless both weapons are of his level. "0 1" is the everyday set of the stage's level, hammered half as far as the weapons are polished, and "0 2" the best, hammered as far as it goes, both on top of what the stage asks for. With "0 1 0" gear takes the place of polish, and "0 1 20" makes him a fifth stronger than that.</summary>
        private static readonly int[] Geared = Asked("VARNO_GEAR");
        /// <summary>Whoever asks for it puts one or two weapons into his hands, and gives him cards with all their stars.</summary>
        private static readonly int[] Hands = Asked("VARNO_WEAPONS"), Cards = Asked("VARNO_CARDS");
        /// <summary>Whoever asks for it sends somebody who also uses his skills.</summary>
        private static readonly bool Skilled = Asked("VARNO_SKILLS").Length > 0;

        private readonly Dictionary<string, (int Times, long Lost, double Soonest)> _blows = [];

        public object[] Run(MOB_TABLE who, STAGE_TABLE stage, Fighter.Way how)
        {
            // A Saturday: some festivals are on only then.
            WallClock.Set(new(2026, 12, 26, 12, 0, 0));
            int level = Geared.Length > 0 && Geared[0] > 0 ? Geared[0] : LevelFor(stage);
            Begin(level);
            StageUpdate.Seed = (uint)Seed;
            Hold();
            if (Geared is [0, var kind, ..])
            {
                SUIT_TABLE suit = Data.SUIT_TABLE_DICT.Values.Where(one => one.n_ID % 2 == kind % 2 && Data.EQUIP_TABLE_DICT[one.n_EQUIP_1].n_LV <= Math.Max(level, FirstGear)).MaxBy(static one => one.n_ID)!;
                if (Geared.Length > 2)
                {
                    Wear(suit, 0);
                    GrowEvenly(stage.n_CP * (100 + Geared[2]) / 100);
                }
                else
                {
                    Raise(stage.n_CP);
                    int far = Math.Min(level, Data.EQUIP_TABLE_DICT[suit.n_EQUIP_1].n_LV + GearGrowth.Headroom);
                    Wear(suit, kind % 2 == 0 ? far : Math.Min(far, Polished() / 2));
                }
            }
            else
            {
                if (Geared.Length > 2) Wear(Data.SUIT_TABLE_DICT[Geared[1]], Geared[2]);
                Raise(Geared.Length == 0 ? stage.n_CP : Geared.ElementAtOrDefault(3) is > 0 and var power ? power : int.MaxValue);
            }
            Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME = 36_000;
            // Elsewhere the row names the Warden's card, and he who comes has a number of his own.
            Meet(Data.STAGE_TABLE_DICT[stage.n_ID], (StageType)stage.n_TYPE is StageType.Scenario or StageType.BossChallenge ? who : null, alone: false);
            double begins = GameTime.Now, over = begins;
            int wounds = 0, full = Hero.MaxHp, most = 0, there = 0, seen = 0, beaten = 0;
            long lost = 0;
            string left = "won";
            bool last = false;
            (float west, float east) = Ends();
            int move = 0;
            double moves = begins;
            EnemyControllerBase him = Warden;
            var fighter = new Fighter(Hero, him, west, east, how, Seed) { UsesSkills = Skilled };
            while (!StageUpdate.IsRewardUI() && over - begins < Longest && GameTime.Now - over < Between)
            {
                if (him is not { Hp: > 0, InGame: true })
                {
                    // Others may have come with him, or come after him.
                    if (Fight.Now.Foes.Find(static foe => foe.mEnemy is { IsBoss: true, Hp: > 0, InGame: true })?.mEnemy is not { } next)
                    {
                        Frames(1, Tick);
                        continue;
                    }
                    beaten++;
                    fighter = new(Hero, him = next, west, east, how, Seed) { UsesSkills = Skilled };
                }
                over = GameTime.Now;
                int now = Moves.Now(him);
                if (now != move && move == 0) moves = GameTime.Now;
                move = now;
                fighter.Go();
                Hero.Hp = full;
                string near = Near();
                Frames(1, Tick);
                // Nobody sees whoever is gone for a moment.
                EnemyControllerBase[] wardens = [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(static foe => foe is { IsBoss: true, VanishStatus: false })];
                if (CameraControl.StillPlace is { } eye && wardens.Length > 0)
                {
                    there++;
                    last = Array.Exists(wardens, one => MathF.Abs(one.Transform.Position.X - eye.X) < StageHelper.Instance.fCameraWHalf + Body && MathF.Abs(one.AimPosition.Y - eye.Y) < StageHelper.Instance.fCameraHHalf + Body);
                    if (last) seen++;
                }
                if (Hero.Hp >= full) continue;
                int blow = full - Math.Max(0, Hero.Hp);
                wounds++;
                lost += blow;
                most = Math.Max(most, blow);
                if (near.Length == 0) near = Near();
                (int times, long all, double soonest) = _blows.GetValueOrDefault(near, (0, 0, double.MaxValue));
                _blows[near] = (times + 1, all + blow, Math.Min(soonest, GameTime.Now - moves));
                if (lost >= full && left == "won") left = $"{100L * Math.Max(0, him.Hp) / him.MaxHp}{(beaten > 0 ? $" of {beaten + 1}." : "")}";
            }
            double time = over - begins;
            LetGo();
            foreach ((string by, (int times, long all, double soonest)) in _blows) Measured.Row("blows", who.n_ID, who.s_NAME, how, by, times, $"{100f * all / times / full:0.0}", $"{soonest:0.0}");
            return [$"{time:0}", $"{100 * lost / full}", wounds, left, $"{100 * most / full}", $"{100 * seen / Math.Max(1, there)}", last ? "seen" : "unseen"];
        }

        private static int[] Asked(string name) => [.. (Environment.GetEnvironmentVariable(name) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

        private void Hold()
        {
            for (int i = 0; i < Hands.Length; i++)
            {
                if (!Net.dicWeapon.ContainsKey(Hands[i])) Give(RewardType.Weapon, Hands[i]);
                if ((i == 0 ? Me.MainWeaponID : Me.SubWeaponID) != Hands[i]) Ask(new WeaponWieldReq { WeaponID = Hands[i], WieldPart = (sbyte)(i + 1) });
            }
            for (int i = 0; i < Cards.Length; i++)
            {
                Give(RewardType.Card, Cards[i]);
                NetCardInfo card = Net.dicCard.Values.Select(own => own.netCardInfo!).MaxBy(own => own.CardSeqID)!;
                card.Star = ItemStats.TopStar;
                NetCharacterCardSlotInfo place = Net.dicCharacterCardSlotInfo.Value(Me.StandbyChara).Value(i + 1);
                (place.CharacterID, place.CharacterCardSlot, place.CardSeqID) = (Me.StandbyChara, (sbyte)(i + 1), card.CardSeqID);
            }
        }

        /// <summary>A whole set of pieces as they are on average.</summary>
        private void Wear(SUIT_TABLE suit, int hammered)
        {
            const int coppers = 1, rivets = 210001, many = 10_000_000;
            foreach (int item in new[] { coppers, rivets }) Give(RewardType.Item, item, many);
            foreach (int id in new[] { suit.n_EQUIP_1, suit.n_EQUIP_2, suit.n_EQUIP_3, suit.n_EQUIP_4, suit.n_EQUIP_5, suit.n_EQUIP_6 })
            {
                Give(RewardType.Equipment, id);
                int piece = Net.dicEquip.Values.Single(own => own.netEquipmentInfo!.EquipItemID == id).netEquipmentInfo!.EquipmentID;
                Ask(new EquipEquipmentReq { EquipmentID = piece });
                if (hammered > 0) Ask(new PowerUpEquipmentReq { EquipmentID = piece, EnhanceLv = (short)hammered });
                (NetEquipmentInfo worn, EQUIP_TABLE row) = (Net.dicEquip[piece].netEquipmentInfo!, Data.EQUIP_TABLE_DICT[id]);
                (worn.DefParam, worn.HpParam, worn.LukParam) = ((row.n_DEF_MIN + row.n_DEF_MAX) / 2, (row.n_HP_MIN + row.n_HP_MAX) / 2, (row.n_LUK_MIN + row.n_LUK_MAX) / 2);
            }
        }

        /// <summary>His gear is hammered half as far as his weapons are polished, as the guide asks for both.</summary>
        private void GrowEvenly(int power)
        {
            const int step = 100;
            for (int before = 0; Player.GetBattlePower() is var now && now < power && now > before; before = now)
            {
                Raise(Math.Min(power, now + step));
                int polished = Polished();
                foreach (NetEquipmentInfo piece in Net.dicEquip.Values.Select(static own => own.netEquipmentInfo!).Where(static own => own.Equip > 0).ToArray())
                    if (Net.dicEquipEnhance.Value((EquipPartType)Data.EQUIP_TABLE_DICT[piece.EquipItemID].n_PARTS).netPlayerEquipInfo!.EnhanceLv < polished / 2)
                        Ask(new PowerUpEquipmentReq { EquipmentID = piece.EquipmentID, EnhanceLv = 1 });
            }
        }

        private static int Polished() => Levels.OfWeapon(Data.EXP_TABLE_DICT, Net.dicWeapon[Me.MainWeaponID].netInfo!.Exp)!.n_ID;

        /// <summary>The rows of what touches him, or nearly.</summary>
        private string Near()
        {
            const float margin = 0.5f;
            Bounds body = Hero.Controller.Collider2D.Bounds;
            SortedSet<int> rows = [];
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
                if (foe.mEnemy is { InGame: true, IsFriend: false } one)
                    foreach (CollideBullet box in one.SceneObject.GetAllBelow<CollideBullet>()) Add(box, box.GetHitCollider());
            foreach (BulletBase shot in Fight.Now.Bullets) Add(shot, shot.SceneObject.Get<CapsuleCollider2D>());
            return string.Join('+', rows);

            void Add(BulletBase shot, Collider2D? area)
            {
                if (shot.bIsEnd || (((IContactHandler2D)shot).ContactMask & Layers.Mask("Player")) == 0 || area is not { ComponentEnabled: true }) return;
                Bounds at = area.Bounds;
                if (at.Min.X < body.Max.X + margin && at.Max.X > body.Min.X - margin && at.Min.Y < body.Max.Y + margin && at.Max.Y > body.Min.Y - margin) rows.Add(shot.GetBulletData.n_ID);
            }
        }
    }
}
