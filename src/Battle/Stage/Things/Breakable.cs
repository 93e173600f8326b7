namespace Varno.Battle;

/// <summary>Scenery that breaks. All its parts share what it can bear.</summary>
internal sealed class Breakable : TouchThing
{
    private const float Cracked = 0.3f, ChainReach = 0.2f, Announced = 1;
    /// <summary>Gold gathers where something is about to be whole again.</summary>
    private const string Gold = "gold_gathers";

    private readonly float _lessHurt, _mostHurt, _chainTime;
    /// <summary>Seconds after which it is whole again; 0: never.</summary>
    private readonly float _comesBack;
    /// <summary>What flies when it breaks, how its sounds begin, and what is heard when it is whole again.</summary>
    private readonly string _dust, _sound, _chime;
    private readonly int _callWhenBroken, _chain;
    /// <summary>It doesn't burst, but gives way at one end, and bears whoever is on it until it hangs down.</summary>
    private readonly bool _tips;
    /// <summary>The skill that counts it for everybody when it breaks; 0 for none.</summary>
    private readonly int _counts;
    private readonly BreakableMarks _marks;
    private readonly List<int> _skills, _deadlySkills;
    private readonly List<(int Difficulty, int Health)> _healths;
    private readonly List<(float Part, int Id)> _calls, _items;
    private readonly List<Wreck> _looks = [];
    /// <summary>Foes who hide in it.</summary>
    private readonly List<EnemyControllerBase> _hidden = [];
    private float _most, _away;

    public Breakable(MapCollisionEvent map, SettingsText settings) : base(map)
    {
        (Health, _lessHurt, _callWhenBroken, _marks) = (settings.Number(), settings.Number(), settings.Whole(), (BreakableMarks)settings.WholeIfAny());
        _skills = settings.List(settings.Whole);
        _healths = settings.List(() => (settings.Whole(), settings.Whole()));
        _deadlySkills = settings.List(settings.Whole);
        _calls = settings.List(() => (settings.Number(), settings.Whole()));
        _items = settings.List(() => (settings.Number(), settings.Whole()));
        (_mostHurt, _chainTime, _chain) = (settings.NumberIfAny(), settings.NumberIfAny(), settings.WholeIfAny());
        (_comesBack, _dust, _sound, _counts, _chime, _tips) = (settings.NumberIfAny(), settings.NameIfAny(), settings.NameIfAny(), settings.WholeIfAny(), settings.NameIfAny(), settings.WholeIfAny() != 0);
        foreach ((_, int item) in _items) StageItems.Load(item);
        if (_dust.Length > 0) StageResManager.LoadFx(_dust, 2);
        StageResManager.LoadFx(FallingFloor.Dust, 5);
        if (_comesBack > 0) StageResManager.LoadFx(Gold, 2);
        StageResManager.LoadSE("HitSE");
    }

    public float Health { get; private set; }
    /// <summary>From here on one sees that it won't bear much more; of a few hits that is the last one.</summary>
    private float Weak => MathF.Max(_most * Cracked, _mostHurt);

    public override void Ready()
    {
        base.Ready();
        foreach ((int difficulty, int health) in _healths)
            if (difficulty == StageUpdate.gDifficulty) Health = health;
        _most = Health;
        foreach (Transform part in Places)
        {
            StageHurtObj link = part.SceneObject.GetOrAdd<StageHurtObj>();
            (link.Whole, link.nMaxHP) = (this, Math.Max(1, (int)_most));
        }
        foreach (TileRenderer look in Map.SceneObject.GetAllBelow<TileRenderer>(includeOff: true)) _looks.Add(look.SceneObject.GetOrAdd<Wreck>());
    }

    public bool IsHurtBy(StageObjBase? attacker, int skill) =>
        !(attacker is VarnoCharacter && _marks.HasFlag(BreakableMarks.SparedByHeroes)) && !(attacker is EnemyControllerBase && _marks.HasFlag(BreakableMarks.SparedByFoes))
        && (_skills.Count == 0 || _skills.Contains(skill));

    public int Hurt(int damage, int skill, StageObjBase? shooter)
    {
        if (Health <= 0) return 0;
        float lost = damage * (100 - _lessHurt) * 0.01f;
        if (_mostHurt > 0) lost = MathF.Min(lost, _mostHurt);
        float left = _deadlySkills.Contains(skill) ? 0 : Health - lost;
        foreach (Wreck look in _looks) look.Flash();
        Become(left <= 0 && _marks.HasFlag(BreakableMarks.NeverBreaks) ? 1 : left, shooter?.Transform);
        Map.TellHealth(Health, shooter);
        return (int)Health;
    }

    public override void Run()
    {
        if (Health > 0 || _comesBack <= 0) return;
        bool wasAnnounced = _away >= _comesBack - Announced;
        _away += Step;
        if (!wasAnnounced && _away >= _comesBack - Announced) FxManager.Instance.Play(Gold, Middle(), Quaternion.Identity);
        if (!StageUpdate.bIsHost || _away < _comesBack || IsAnybodyThere()) return;
        ComeBack();
        Map.TellMended();
    }

    /// <summary>It waits for whoever stands where it was.</summary>
    private bool IsAnybodyThere()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (Touches(hero.Legs.Collider2D.Bounds)) return true;
        foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
            if (foe.mEnemy is { Hp: > 0 } who && Touches(who.Controller.Collider2D.Bounds)) return true;
        foreach (StageObjBase other in Fight.Now.Others)
            if (other is RideBaseObj { StandsAlone: true } ride && Touches(ride.Controller.Collider2D.Bounds)) return true;
        return false;
    }

    public void ComeBack()
    {
        Mend();
        if (_chime.Length > 0) Map.SoundSource.PlaySE("BattleSE", _chime);
    }

    private void Mend()
    {
        (_away, Health) = (0, _most);
        foreach (BoxCollider2D box in Solids) box.ComponentEnabled = true;
        foreach (Wreck look in _looks) look.Mend();
    }

    public void Smash() => Become(_marks.HasFlag(BreakableMarks.NeverBreaks) ? 1 : 0, null);
    public override void CallAgain(Transform? cause) => Become(0, cause);

    /// <summary>Whatever has followed from its damage is told by itself.</summary>
    public override void Pass(StateText state)
    {
        float left = state.Pass(Health);
        // Meanwhile it has been mended.
        if (_comesBack > 0 && left > Health) Mend();
        if (left >= Health) return;
        Health = left;
        if (Health <= 0) FallApart();
        else if (Health <= Weak)
            foreach (Wreck look in _looks) look.Crack();
    }

    internal void Become(float health, Transform? cause)
    {
        if (Health <= 0) return;
        float before = Health;
        Health = MathF.Max(0, health);
        foreach ((float part, int id) in _calls)
            if (Passes(part)) Call(id, cause);
        foreach ((float part, int item) in _items)
            if (item != 0 && Passes(part)) StageItems.Put(item, Middle());
        if (Health <= 0) Break(cause);
        else if (Health <= Weak && Weak < before)
        {
            foreach (Wreck look in _looks) look.Crack();
            FxManager.Instance.Play(FallingFloor.Dust, Middle(), Quaternion.Identity);
        }

        bool Passes(float part) => Health <= _most * part && _most * part < before;
    }

    /// <summary>Lets a foe hide in it until it breaks, if it is there.</summary>
    public bool Hide(EnemyControllerBase foe, Vector3 place)
    {
        Map.Prepare();
        if (Health <= 0 || !Solids.Exists(box => StageResManager.CheckBoundsContainNoZEffect(box.Bounds, place))) return false;
        foe.SceneObject.IsOn = false;
        _hidden.Add(foe);
        return true;
    }

    private void FallApart()
    {
        foreach (EnemyControllerBase foe in _hidden)
            if (EngineObject.Exists(foe) && foe.Hp > 0) foe.SetActive(true);
        _hidden.Clear();
        if (_tips)
        {
            foreach (Wreck look in _looks) look.Tip();
            StageUpdate.Running?.StartRoutine(LetGo());
            return;
        }
        foreach (BoxCollider2D box in Solids) box.ComponentEnabled = false;
        foreach (Wreck look in _looks) look.Break();
    }

    private IEnumerator<Wait?> LetGo()
    {
        yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(Wreck.TipTime));
        foreach (BoxCollider2D box in Solids)
            if (Health <= 0 && EngineObject.Exists(box)) box.ComponentEnabled = false;
    }

    private void Break(Transform? cause)
    {
        Vector3 middle = Middle();
        if (_chainTime > 0) StageUpdate.Running?.StartRoutine(BreakOthers([.. Solids.Select(s => s.Bounds)]));
        float size = Solids.Sum(s => s.Bounds.Size.X * s.Bounds.Size.Y);
        FallApart();
        if (_dust.Length > 0 && !_tips) FxManager.Instance.Play(_dust, middle, Quaternion.Identity);
        if (_sound.Length > 0) Map.SoundSource.PlaySE("HitSE", _sound + size switch { < 2 => "01", < 6 => "02", _ => "03" });
        if (_counts != 0 && StageUpdate.GetMainPlayerVC() is { } own) Weight.Hit(own, _counts);
        Call(_callWhenBroken, cause);
    }

    /// <summary>Others of its chain break with it: those beside it first, then all that it touches.</summary>
    private IEnumerator<Wait?> BreakOthers(Bounds[] parts)
    {
        foreach (float up in (float[])[0, ChainReach])
        {
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(_chainTime / 2));
            var reach = new Vector3(ChainReach, up, 0);
            foreach (EventPointBase point in Fight.Now.Events.ToArray())
                if (point is MapCollisionEvent { Breakable: { Health: > 0 } other } && other._chain == _chain && Array.Exists(parts, part => other.Touches(new(part.Center, part.Size + reach)))) other.Smash();
        }
    }

    internal bool Touches(Bounds area)
    {
        foreach (BoxCollider2D box in Solids)
            if (StageResManager.CheckBoundsIntersectNoZEffect(area, box.Bounds)) return true;
        return false;
    }

    private Vector3 Middle()
    {
        if (Solids.Count == 0) return Map.Transform.Position;
        (Vector3 min, Vector3 max) = (Solids[0].Bounds.Min, Solids[0].Bounds.Max);
        foreach (BoxCollider2D box in Solids) (min, max) = (Vector3.Min(min, box.Bounds.Min), Vector3.Max(max, box.Bounds.Max));
        return (min + max) / 2;
    }

    private static void Call(int id, Transform? cause)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = cause });
    }
}
