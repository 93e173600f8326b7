namespace Varno.Content.Heroes;
