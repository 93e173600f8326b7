namespace Varno.Battle;

/// <summary>Calling companions.</summary>
public abstract partial class HeroController
{
    private const int CallsPet = 16;

    private readonly List<PetControllerBase> _pets = [];
    private int _called;

    /// <summary>The companion that the running skill's row names comes, and the skill is paid for.</summary>
    /// <param name="at">Where; else where the hero stands.</param>
    protected PetControllerBase? Summon(Vector3? at = null)
    {
        SKILL_TABLE row = Row;
        if (_now?.Cost == Cost.AtShot) Pay();
        return Hero.IsLocalPlayer ? Bring((int)row.f_EFFECT_X, row, Hero.CurrentActiveSkill, ++_called, at) : null;
    }

    /// <summary>A whole skill: somebody comes at once, whatever he does, and without a motion.</summary>
    protected void CallsNow(int slot) => Press(slot, () => CallNow(slot));

    /// <summary>What such a skill does.</summary>
    protected void CallNow(int slot)
    {
        SKILL_TABLE row = Hero.PlayerSkills[slot].BulletData!;
        Says(slot);
        if (Hero.IsLocalPlayer) Bring((int)row.f_EFFECT_X, row, slot, ++_called, Hero.Transform.Position);
        PayNow(slot);
    }

    /// <summary>The same for the row among those that hang on the running one: it comes along with a shot.</summary>
    protected PetControllerBase? SummonLink(Vector3? at = null)
    {
        SKILL_TABLE? row = Running.LinkOf(Row);
        while (row is not null and not { n_EFFECT: CallsPet }) row = Running.LinkOf(row);
        return row is not null && Hero.IsLocalPlayer ? Bring((int)row.f_EFFECT_X, row, Hero.CurrentActiveSkill, ++_called, at) : null;
    }

    /// <summary>A whole skill: somebody comes at a place beside him. After the rest any key ends it.</summary>
    protected SkillPhase Calls(int slot, float comes, float ends, float rests, float ahead = 0, float height = 0) =>
        Skill(slot).KeepsFacing().Starts(() => Says(slot)).Acts(comes, () => Summon(Hero.Transform.Position + new Vector3(ahead * (int)Hero.direction, height, 0))).Ends(ends).Breaks(rests, BreakBy.AnyKey);

    /// <summary>A habit calls it, or another player's game tells of it: then it has its number already.</summary>
    public override void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null)
    {
        bool isTold = petNum >= 0;
        if (!isTold && !Hero.IsLocalPlayer) return;
        WeaponStruct[] slots = Hero.PlayerSkills;
        int slot = Array.FindIndex(slots, s => Calls(s.BulletData) || Array.Exists(s.FastBulletDatas, Calls));
        SKILL_TABLE? row = slot >= 0 && Calls(slots[slot].BulletData) ? slots[slot].BulletData : Data.SKILL_TABLE_DICT.Values.FirstOrDefault(Calls);
        Bring(petID, row, Math.Max(0, slot), isTold ? petNum : ++_called, pos);

        bool Calls(SKILL_TABLE? skill) => skill is { n_EFFECT: CallsPet } && (int)skill.f_EFFECT_X == petID;
    }

    public override void PassPets(StateText state)
    {
        PetControllerBase[] here = [.. Pets<PetControllerBase>()];
        int count = state.Count(here.Length);
        List<PetControllerBase> there = [];
        for (int i = 0; i < count; i++)
        {
            PetControllerBase? pet = state.IsTold ? null : here[i];
            (int id, int number, int slot) = (state.Pass(pet?.Row.n_ID ?? 0), state.Pass(pet?.Number ?? 0), state.Pass(Array.IndexOf(Hero.PlayerSkills, pet?.Slot)));
            pet ??= Array.Find(here, p => p.Row.n_ID == id && p.Number == number) ?? Bring(id, null, (uint)slot < (uint)Hero.PlayerSkills.Length ? slot : 0, number, null, tells: false);
            if (pet is null) throw new FormatException($"companion {id} can't come here");
            pet.Pass(state);
            there.Add(pet);
        }
        _called = state.Pass(_called);
        if (!state.IsTold) return;
        foreach (PetControllerBase gone in here.Except(there)) gone.Leave();
    }

    private PetControllerBase? Bring(int id, SKILL_TABLE? call, int slot, int number, Vector3? at, bool tells = true)
    {
        // Others are told where it is.
        if (at is { } place && Hero.IsLocalPlayer) at = PetControllerBase.InRoom(Hero, place);
        if (!Data.PET_TABLE_DICT.TryGetValue(id, out PET_TABLE? row) || PetControllerBase.Call(Hero, row, Hero.PlayerSkills[slot], call?.f_EFFECT_Z ?? 0, number, at) is not { } pet) return null;
        _pets.RemoveAll(old => old == pet || !old.SceneObject.IsOn);
        _pets.Add(pet);
        if (tells) Hero.Sounds.CallPet(call);
        if (tells && Hero.IsLocalPlayer) RoomNews.TellPet(Hero, id, number, at);
        return pet;
    }

    /// <summary>His companions of a kind that are out now.</summary>
    protected IEnumerable<T> Pets<T>() where T : PetControllerBase => _pets.OfType<T>().Where(pet => pet.SceneObject.IsOn && pet.Owner == Hero);

    public override void RemovePet() => Dismiss(static _ => true);
    public override void RemoveTraps() => Dismiss(static pet => pet.IsTrap);

    private void Dismiss(Func<PetControllerBase, bool> whom)
    {
        // Whoever leaves may call another one.
        foreach (PetControllerBase pet in Pets<PetControllerBase>().Where(whom).ToArray()) pet.Leave();
    }
}
