using System.Text;

namespace Varno.LocalServer.Friends;

/// <summary>The people who play along on a local server, so that nobody is alone there. Their records are what their games would have told.</summary>
internal sealed class Neighbours(ServerTables tables)
{
    /// <param name="Look">The clothes that the hero wears; 0 for the everyday ones.</param>
    private sealed record Person(string Name, int Level, int Hero, int Look = 0);

    // A name stays as it is in every language. The order gives the ids: add new people at the end.
    private static readonly Person[] People =
    [
        new("Pim", 2, 1), new("Orla", 4, 2), new("Bisko", 5, 3), new("Lumi", 7, 14), new("Fenno", 9, 18),
        new("Mirra", 11, 12), new("Dado", 13, 7), new("Elva", 15, 1, 1001), new("Corin", 17, 4), new("Sepia", 19, 50),
        new("Hollo", 21, 10), new("Nilo", 24, 13), new("Ambra", 27, 2, 2001), new("Jorik", 30, 3, 3001), new("Runa", 33, 47),
        new("Wendel", 36, 8), new("Kobi", 40, 5), new("Selma", 44, 26), new("Tarn", 49, 1, 1002), new("Yaro", 55, 15),
        new("Tove", 14, 23), new("Ludo", 16, 35), new("Nessa", 20, 25), new("Okko", 23, 41), new("Marla", 26, 31),
        new("Arno", 29, 27), new("Zora", 34, 32), new("Henk", 38, 57), new("Ketta", 42, 87), new("Ivo", 46, 74),
        new("Edda", 60, 94), new("Garro", 66, 126), new("Tilda", 72, 36), new("Milo", 78, 95), new("Quilla", 84, 66), new("Bruna", 90, 130),
    ];

    // Real players are numbered from 1.
    private const int FirstId = 900001, Portraits = 900000, Title = 1;

    public static IEnumerable<(string Id, string Name, int Level, int Hero)> All => People.Select((person, i) => ($"{FirstId + i}", person.Name, person.Level, person.Hero));

    public static int Portrait(int hero) => Portraits + hero;

    private Dictionary<int, EXP_TABLE> Steps => tables.Of<EXP_TABLE>();

    /// <summary>Their records, in the order of their ids. Those who are known keep their friends, and all that lies between them and others.</summary>
    public List<PlayerRecord> MoveIn(Dictionary<string, PlayerRecord> known)
    {
        List<PlayerRecord> all = [];
        for (int i = 0; i < People.Length; i++)
        {
            string id = $"{FirstId + i}";
            if (!known.TryGetValue(id, out PlayerRecord? record)) known[id] = record = new() { Id = id };
            Describe(record, People[i]);
            all.Add(record);
        }
        return all;
    }

    private void Describe(PlayerRecord record, Person person)
    {
        CHARACTER_TABLE hero = tables.Of<CHARACTER_TABLE>()[person.Hero];
        int[] titles = [0, .. tables.Of<CUSTOMIZE_TABLE>().Values.Where(row => row.n_TYPE == Title).Select(row => row.n_ID)];
        // The later ones are for something rare.
        int title = person.Level * titles.Length / 100;
        Belongings things = new(tables, person.Level, hero, person.Look);
        PlayerStatus s = things.Strength();
        int power = s.nHP * tables["BP_HP"] + s.nATK * tables["BP_ATK"] + s.nDEF * tables["BP_DEF"];
        var hud = new SocketPlayerHUD
        {
            m_PlayerId = record.Id, m_Name = person.Name, m_IconNumber = Portrait(person.Hero), m_TitleNumber = titles[title],
            m_Level = person.Level, m_Exp = Steps[person.Level - 1].n_TOTAL_RANKEXP + Steps[person.Level].n_RANKEXP / 2, m_ServerID = 1, m_Power = power,
            m_StandbyCharID = person.Hero, m_StandbyCharSkin = person.Look, m_MainWeaponID = hero.n_INIT_WEAPON1, m_SubWeaponID = hero.n_INIT_WEAPON2,
        };
        var info = new SocketPlayerInfo
        {
            m_HP = s.nHP, m_ATK = s.nATK, m_DEF = s.nDEF, m_HIT = s.nHIT, m_BLK = s.nDOD, m_AVD = s.nLuck,
            m_ZOR_Rate = (s.nZOR + tables["PLAYER_ZOR_BASE"]) / 100, m_ZOR_DMG = tables["PLAYER_CRIDMG_BASE"] / 100 + 100, m_BLK_DeRate = tables["PLAYER_PARRYDEF_BASE"] / 100,
        };
        (record.Zone, record.Name, record.Hud) = (1, person.Name, JsonHelper.Serialize(hud));
        record.Full = new()
        {
            PlayerHUD = record.Hud, InfoJSON = JsonHelper.Serialize(info), CharJSON = Pack(things.Heroes), WeaponJSON = Pack(things.Weapons), ChipJSON = Pack(things.Chips),
            EquipJSON = Pack(things.Gear), FinalStrikeJSON = Pack(things.Moonstrikes), TitleJSON = Pack(titles[1..(title + 1)]),
        };
        record.Scores[(int)RankType.TopPower] = power;
        record.Scores[(int)RankType.TopLevel] = person.Level;
        record.Scores[(int)RankType.TopTrophy] = 10 * person.Level;
        record.Scores[(int)RankType.TopWeapon] = things.WeaponPower;
        record.BestWeapon = hero.n_INIT_WEAPON1;
    }

    private static string Pack(object value) => Convert.ToBase64String(LZ4Helper.EncodeWithHeader(Encoding.UTF8.GetBytes(JsonHelper.Serialize(value))));

    /// <summary>What somebody of a level would have, under the names that games give it: a game looks at its own things and at others' in the same way.</summary>
    private sealed class Belongings
    {
        public readonly Dictionary<int, object> Heroes = [], Weapons = [], Chips = [], Gear = [], Moonstrikes = [];
        private readonly ServerTables _tables;
        private PlayerStatus _sum;

        public Belongings(ServerTables tables, int level, CHARACTER_TABLE hero, int look)
        {
            _tables = tables;
            EXP_TABLE step = tables.Of<EXP_TABLE>()[level];
            _sum = new() { nLV = level, nHP = step.n_RANK_HP, nATK = step.n_RANK_ATK, nDEF = step.n_RANK_DEF, nDOD = step.n_RANK_DOD };
            if (tables.Of<SKIN_TABLE>().TryGetValue(look, out SKIN_TABLE? clothes)) _sum += new PlayerStatus { nHP = clothes.n_HP, nATK = clothes.n_ATK, nDEF = clothes.n_DEF };
            sbyte stars = (sbyte)Math.Min(level / 9, ItemStats.TopStar);
            foreach (int id in (int[])[hero.n_ID, .. Others(tables.Of<CHARACTER_TABLE>().Values.Where(h => h.n_ENABLE_FLAG == 1).Select(h => h.n_ID), hero.n_ID).Take(level / 4)])
                Heroes[id] = Hero(id, id == hero.n_ID ? stars : (sbyte)(stars / 2), id == hero.n_ID ? look : 0, (short)level);
            int[] hands = [hero.n_INIT_WEAPON1, hero.n_INIT_WEAPON2];
            foreach (int id in (int[])[.. hands, .. Others(tables.Of<WEAPON_TABLE>().Keys, hands).Take(level / 6)]) AddWeapon(id, hands.Contains(id), level, stars);
            foreach (EQUIP_TABLE piece in tables.Of<EQUIP_TABLE>().Values.Where(e => e.n_LV <= level).GroupBy(e => e.n_PARTS).Select(part => part.MaxBy(e => e.n_LV * 10 + e.n_RARE)!)) AddGear(piece);
            for (int id = 1; level >= tables["OPENRANK_FS"] + 10 * (id - 1) && tables.Of<FS_TABLE>().Values.Any(f => f.n_FS_ID == id); id++)
                Moonstrikes[id] = Of("netFinalStrikeInfo", new NetFinalStrikeInfo { FinalStrikeID = id, Level = (sbyte)Math.Min(level / 6, 10), Star = (sbyte)(stars / 2) });
        }

        /// <summary>The power of the weapon in the first hand.</summary>
        public int WeaponPower { get; private set; }

        public PlayerStatus Strength() => _sum;

        private static IEnumerable<int> Others(IEnumerable<int> all, params int[] known) => all.Except(known);
        private static Dictionary<string, object> Of(string name, object record) => new() { [name] = record };

        private static Dictionary<string, object> Hero(int id, sbyte stars, int look, short level) => new()
        {
            ["netInfo"] = new NetCharacterInfo { CharacterID = id, Star = stars, Skin = look, State = 1 },
            ["netSkillDic"] = new[] { 1, 2 }.ToDictionary(slot => slot, slot => new NetCharacterSkillInfo { CharacterID = id, Slot = (sbyte)slot, Level = level }),
            ["netSkinList"] = look == 0 ? Array.Empty<int>() : [look],
        };

        private void AddWeapon(int id, bool inHand, int level, sbyte stars)
        {
            WEAPON_TABLE row = _tables.Of<WEAPON_TABLE>()[id];
            int own = inHand ? level : (level + 1) / 2;
            EXP_TABLE step = _tables.Of<EXP_TABLE>()[own];
            int exp = _tables.Of<EXP_TABLE>()[own - 1].n_TOTAL_WEAPONEXP;
            DISC_TABLE? chip = inHand && level >= _tables["OPENRANK_DISC"]
                ? _tables.Of<DISC_TABLE>().Values.Where(c => (c.n_WEAPON_TYPE & row.n_TYPE) != 0 && !Chips.ContainsKey(c.n_ID)).MinBy(c => c.n_RARITY) : null;
            Weapons[id] = Of("netInfo", new NetWeaponInfo { WeaponID = id, Exp = exp, Star = inHand ? (byte)stars : (byte)0, Chip = (ushort)(chip?.n_ID ?? 0) });
            if (!inHand) return;
            WeaponStatus weapon = ItemStats.Weapon(row, step, Star(StarTableType.Weapon, id, stars));
            if (WeaponPower == 0) WeaponPower = weapon.nHP * _tables["BP_HP"] + weapon.nATK * _tables["BP_ATK"];
            _sum += weapon;
            if (chip is null) return;
            Chips[chip.n_ID] = Of("netChipInfo", new NetChipInfo { ChipID = chip.n_ID, Exp = _tables.Of<EXP_TABLE>()[own - 1].n_TOTAL_DISCEXP, Star = (sbyte)(stars / 2) });
            _sum += ItemStats.Chip(chip, step, Star(StarTableType.BossWafer, chip.n_ID, stars / 2), percent: null);
        }

        private void AddGear(EQUIP_TABLE row)
        {
            var piece = new NetEquipmentInfo
            {
                EquipmentID = Gear.Count + 1, EquipItemID = row.n_ID, Equip = 1,
                DefParam = (row.n_DEF_MIN + row.n_DEF_MAX) / 2, HpParam = (row.n_HP_MIN + row.n_HP_MAX) / 2, LukParam = (row.n_LUK_MIN + row.n_LUK_MAX) / 2,
            };
            Gear[piece.EquipmentID] = Of("netEquipmentInfo", piece);
            _sum += ItemStats.Equipment(piece, null);
        }

        private STAR_TABLE? Star(StarTableType type, int id, int stars) =>
            _tables.Of<STAR_TABLE>().Values.FirstOrDefault(s => s.n_TYPE == (int)type && s.n_MAINID == id && s.n_STAR == stars);
    }
}
