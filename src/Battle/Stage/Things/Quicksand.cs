namespace Varno.Battle;

/// <summary>Slows heroes that are wholly in it.</summary>
internal sealed class Quicksand : TouchThing
{
    /// <summary>Units a second at which the clay goes round whoever is in it.</summary>
    private const float Stirs = 0.5f;

    private readonly float _sinking;
    private readonly string[] _sounds;
    private TileRenderer[] _looks = [];
    private bool _isEntered, _stirs;

    public Quicksand(MapCollisionEvent map, SettingsText settings) : base(map)
    {
        _sinking = settings.NumberIfAny();
        for (int i = 0; i < 4; i++) settings.NumberIfAny();
        _sounds = [settings.NameIfAny(), settings.NameIfAny(), settings.NameIfAny(), settings.NameIfAny()];
    }

    public override void Pass(StateText state) { }

    public override void Ready() => _looks = Map.SceneObject.GetAllBelow<TileRenderer>(includeOff: true);

    public override void Run()
    {
        bool stirs = false;
        Bounds area = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            if (!hero.IsOnFoot) continue;
            List<string> sands = hero.Motion.listQuickSand;
            bool isIn = StageResManager.CheckBoundsContainNoZEffect(area, hero.Controller.Collider2D.Bounds);
            stirs |= isIn;
            if (isIn == sands.Contains(Map.sSyncID)) continue;
            if (isIn)
            {
                sands.Add(Map.sSyncID);
                hero.Motion.fQuickSand = _sinking;
            }
            else sands.Remove(Map.sSyncID);
            hero.Motion.bQuickSand = sands.Count > 0;
            if (isIn == _isEntered) continue;
            _isEntered = isIn;
            int sound = isIn ? 0 : 2;
            if (_sounds[sound].Length > 0) Map.SoundSource.PlaySE(_sounds[sound], _sounds[sound + 1]);
        }
        if (stirs == _stirs) return;
        _stirs = stirs;
        foreach (TileRenderer look in _looks) look.RunAt(stirs ? Stirs : 0);
    }
}
